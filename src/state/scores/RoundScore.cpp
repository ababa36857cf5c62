#include "state/scores/RoundScore.h"

#include <string>

#include "base/Clock.h"
#include "buses/Announce.h"
#include "state/Announcements.h"
#include "state/GameGlobals.h"
#include "state/neighbours/Reports.h"
#include "state/neighbours/RoundRules.h"
#include "state/player/PlayerScores.h"
#include "state/store/DayCounter.h"

namespace game {

namespace {

std::string Name(BestScoreType period) { return std::string(NameOf(period)); }

}  // namespace

RoundScore::RoundScore() : RoundScore(GameGlobals::Round) {}

void RoundScore::EndOldPeriods() {
  if (RoundRules::Get().BestScores().isOn) _scoreModel.EndOldPeriods();
}

void RoundScore::InitScore(bool isContinueGame) {
  if (!isContinueGame) {
    EndOldPeriods();  // a new day may have begun since the game was opened
    PlayerScores::SetCurScore(0);
    _curAchieveType = BestScoreType::None;
    auto [period, best] = GoalOfNewRound();
    if (period != BestScoreType::None) {
      _curTargetType = period;
      _curTargetBestScore = best;
    }
    Tell(ResetScore{{period, best}});
  }
  UpdateUnitBlockScore();
}

ScoreModel::Goal RoundScore::GoalOfNewRound() const {
  return _scoreModel.GetGameStartBestScoreAndType(RoundRules::Get().BestScores().maxGapToTarget);
}

std::optional<ShowBestScoreGoal> RoundScore::TakeGoalToShow() {
  auto [period, best] = GoalOfNewRound();
  if (!RoundRules::Get().BestScores().isOn || period == BestScoreType::None || !TakeBannerTurn()) {
    UpdateScore(false);
    return {};
  }
  Reports::Get().TopicEvent("topic-8oxtzugdc", "roundstart_banner_viewed");
  Reports::Get().Event("Round_Start_Best_Score_Banner_Show", engine::Json::Object({{"type", Name(period)}}));
  return ShowBestScoreGoal{{period, best}};
}

bool RoundScore::TakeBannerTurn() {
  std::string place = RoundRules::Get().BestScores().bannerPlace;
  if (place == "coldstart_1st_round") return std::exchange(_isColdStart, false);
  if (place == "daily_1st_round") {
    DayCounter banners("Score_Daily_Date", "MM/dd/yyyy HH:mm:ss");
    if (banners.Today() > 0) return false;
    banners.Add();
    return true;
  }
  return place == "all";
}

void RoundScore::SaveTargetBestScore() {
  _round.bests.target = _curTargetType;
  _round.bests.targetScore = _curTargetBestScore;
}

void RoundScore::AddScore(int score) {
  int now = PlayerScores::CurScore() + score;
  PlayerScores::SetCurScore(now);
  PlayerScores::RaiseCurBestScore(now);
  _scoredAt = engine::Clock::Game();
  Announce(RoundProgressed{RoundProgressed::By::Score});
}

void RoundScore::UpdateScore(bool showEff) {
  if (_curTargetType == BestScoreType::None) RestoreBestScoreInfo();
  bool isNewBest = PlayerScores::CurScore() > PlayerScores::BestScore() && !PlayerScores::IsNewBest();
  if (isNewBest) PlayerScores::MarkNewBest();
  UpdateUnitBlockScore();
  int score = PlayerScores::CurScore();
  if (!showEff) return Tell(ShowScore{.score = score, .goal = {_curTargetType, _curTargetBestScore}});
  // Also when the best was beaten before the game was closed and opened again.
  bool isFirstAboveBest = PlayerScores::IsNewBest() && std::exchange(_round.bests.isFirstLook, false);
  Tell(ShowScore{
      .score = score, .isCountedUp = true, .isNewBest = isNewBest, .isFirstAboveBest = isFirstAboveBest});
}

// A round that goes on after a restart: what it had beaten already stands in its statistics.
void RoundScore::RestoreBestScoreInfo() {
  _curAchieveType = _round.bests.reached;
  UpdateInGameBestScoreAndType();
  if (_curTargetBestScore == 0) _curTargetBestScore = PlayerScores::CurScore();
}

void RoundScore::UpdateInGameBestScoreAndType() {
  auto [period, best] = _scoreModel.GetInGameBestScoreAndType(PlayerScores::CurScore());
  bool isAboveAll = period == BestScoreType::None;
  _curTargetType = isAboveAll ? BestScoreType::all_time : period;
  _curTargetBestScore = isAboveAll ? PlayerScores::CurScore() : best;
  SaveTargetBestScore();
  _round.bests.reached = _curAchieveType;
  _round.Store();
}

void RoundScore::UpdateUnitBlockScore() {
  _unitBlockScore = RoundRules::Get().UnitScoreFor(PlayerScores::CurScore());
}
void RoundScore::UpdateUnitScoreInJourney(int curScore) {
  _unitBlockScore = RoundRules::Get().UnitScoreFor(curScore);
}

bool RoundScore::UpdateBestScoreStatus() {
  if (PlayerScores::CurScore() == 0) return false;
  BestScoreType beaten = _scoreModel.TakeBeaten(PlayerScores::CurScore(), _round.bests.beaten);
  if (beaten == BestScoreType::None) return false;
  _curAchieveType = beaten;
  UpdateInGameBestScoreAndType();
  return true;
}

engine::Task<> RoundScore::ShowBestScoreEffect() {
  // Counted from the clear that did it: the player shouldn't wait longer than he has to.
  double passed = engine::Clock::Game() - _scoredAt;
  co_await engine::Seconds(std::max(0.0, BEST_SCORE_EFFECT_DELAY_TIME / 1000.0 - passed));
  co_await Ask(ShowBeatenBest{_curAchieveType, {_curTargetType, _curTargetBestScore}});
}

void RoundScore::BeatBestScore() {
  if (PlayerScores::CurScore() != 0)
    _scoreModel.BeatBestScore(PlayerScores::CurScore(), PlayerScores::TotalRound());
}

bool RoundScore::IsAllTimeBest() const {
  if (!RoundRules::Get().BestScores().isOn) return PlayerScores::IsNewBest();
  return GetCurAchieveBestScoreType() == BestScoreType::all_time;
}

BestScoreType RoundScore::GetCurAchieveBestScoreType() const {
  // The last slide may have beaten it, too late for the board to notice.
  return _scoreModel.IsCurScoreAllTimeBest(PlayerScores::CurScore()) ? BestScoreType::all_time
                                                                     : _curAchieveType;
}

}  // namespace game
