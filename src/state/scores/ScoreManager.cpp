#include "state/scores/ScoreManager.h"

#include <map>
#include <string>

#include "app/Messenger.h"
#include "base/Clock.h"
#include "buses/MessageQueue.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/RemoteRules.h"
#include "state/neighbours/Reports.h"
#include "state/neighbours/RoundRules.h"
#include "state/store/DayCounter.h"

namespace game {

namespace {

using Texts = std::map<std::string, std::string>;

std::string Name(BestScoreType period) { return std::string(NameOf(period)); }

}  // namespace

void ScoreManager::InitDataAndLogEvent() {
  if (RemoteRules::Get().BestScores().isOn) _scoreModel.ResetAndLogEvent();
}

void ScoreManager::InitScore(bool isContinueGame) {
  if (!isContinueGame) {
    InitDataAndLogEvent();  // a new day may have begun since the game was opened
    SetScore(0);
    _curAchieveType = BestScoreType::None;
    auto [period, best] = _scoreModel.GetGameStartBestScoreAndType();
    Texts texts;
    if (period != BestScoreType::None) {
      _curTargetType = period;
      _curTargetBestScore = best;
      texts = {{"type", Name(period)}, {"score", std::to_string(best)}};
    }
    MessageQueue::PostAlone(GameMessage::ResetScoreUiStart, texts);
  }
  UpdateUnitBlockScore();
}

std::optional<ShowBestScoreGoal> ScoreManager::SelectBestScoreType() {
  auto [period, best] = _scoreModel.GetGameStartBestScoreAndType();
  if (!RemoteRules::Get().BestScores().isOn || period == BestScoreType::None || !TakeBannerTurn()) {
    UpdateScore(false);
    return {};
  }
  Reports::Get().TopicEvent("topic-8oxtzugdc", "roundstart_banner_viewed");
  Reports::Get().Event("Round_Start_Best_Score_Banner_Show", engine::Json::Object({{"type", Name(period)}}));
  return ShowBestScoreGoal{{{"type", Name(period)}, {"score", std::to_string(best)}}};
}

bool ScoreManager::TakeBannerTurn() {
  std::string place = RemoteRules::Get().BestScores().bannerPlace;
  if (place == "coldstart_1st_round") return std::exchange(_isColdStart, false);
  if (place == "daily_1st_round") {
    DayCounter banners("Score_Daily_Date", "MM/dd/yyyy HH:mm:ss");
    if (banners.Today() > 0) return false;
    banners.Add();
    return true;
  }
  return place == "all";
}

void ScoreManager::SaveTargetBestScore() {
  GameGlobals::Round.bests.target = _curTargetType;
  GameGlobals::Round.bests.targetScore = _curTargetBestScore;
}

int ScoreManager::GetCurScore() const { return PlayerProfile::CurScore(); }
void ScoreManager::SetScore(int score) { PlayerProfile::CurScore(score); }
void ScoreManager::AddScore(int score) {
  SetScore(GetCurScore() + score);
  _scoredAt = engine::Clock::Game();
  PlayerProfile::RaiseCurBestScore(GetCurScore());
  Messenger::Broadcast("CHECK_LIMIT_REWRAD_SHOW", 2);
}

void ScoreManager::UpdateScore(bool showEff) {
  if (_curTargetType == BestScoreType::None) RestoreBestScoreInfo();
  bool isNewBest = GetCurScore() > PlayerProfile::BestScore() && !PlayerProfile::IsNewBest();
  if (isNewBest) PlayerProfile::MarkNewBest();
  Texts texts = {{"showEff", showEff ? "True" : "False"}, {"score", std::to_string(GetCurScore())}};
  if (showEff) {
    if (isNewBest) texts["newBest"] = "True";
    // Also when the best was beaten before the game was closed and opened again.
    if (PlayerProfile::IsNewBest() && std::exchange(GameGlobals::Round.bests.isFirstLook, false))
      texts["firstAboveBest"] = "True";
  } else {
    texts["type"] = Name(_curTargetType);
    texts["bestScore"] = std::to_string(_curTargetBestScore);
  }
  UpdateUnitBlockScore();
  MessageQueue::PostAlone(GameMessage::UpdateScoreUiStart, texts);
}

// A round that goes on after a restart: what it had beaten already stands in its statistics.
void ScoreManager::RestoreBestScoreInfo() {
  _curAchieveType = GameGlobals::Round.bests.reached;
  UpdateInGameBestScoreAndType();
  if (_curTargetBestScore == 0) _curTargetBestScore = GetCurScore();
}

void ScoreManager::UpdateInGameBestScoreAndType() {
  auto [period, best] = _scoreModel.GetInGameBestScoreAndType(GetCurScore());
  bool isAboveAll = period == BestScoreType::None;
  _curTargetType = isAboveAll ? BestScoreType::all_time : period;
  _curTargetBestScore = isAboveAll ? GetCurScore() : best;
  SaveTargetBestScore();
  GameGlobals::Round.bests.reached = _curAchieveType;
  PlayerProfile::SaveRoundStatus();
}

void ScoreManager::UpdateUnitBlockScore() { _unitBlockScore = RoundRules::Get().UnitScoreFor(GetCurScore()); }
void ScoreManager::UpdateUnitScoreInJourney(int curScore) {
  _unitBlockScore = RoundRules::Get().UnitScoreFor(curScore);
}

bool ScoreManager::UpdateBestScoreStatus() {
  if (GetCurScore() == 0) return false;
  BestScoreType beaten = _scoreModel.GetBeatBestScoreType(GetCurScore());
  if (beaten == BestScoreType::None) return false;
  _curAchieveType = beaten;
  UpdateInGameBestScoreAndType();
  return true;
}

engine::Task<> ScoreManager::ShowBestScoreEffect() {
  // Counted from the clear that did it: the player shouldn't wait longer than he has to.
  double passed = engine::Clock::Game() - _scoredAt;
  co_await engine::Seconds(std::max(0.0, BEST_SCORE_EFFECT_DELAY_TIME / 1000.0 - passed));
  co_await Ask(ShowBeatenBest{{{"effectType", Name(_curAchieveType)},
                               {"targetType", Name(_curTargetType)},
                               {"score", std::to_string(_curTargetBestScore)}}});
}

void ScoreManager::BeatBestScore() {
  if (GetCurScore() != 0) _scoreModel.BeatBestScore(GetCurScore());
}

BestScoreType ScoreManager::GetCurAchieveBestScoreType() const {
  if (_curAchieveType != BestScoreType::None) return _curAchieveType;
  return _scoreModel.IsCurScoreAllTimeBest(GetCurScore()) ? BestScoreType::all_time : BestScoreType::None;
}

}  // namespace game
