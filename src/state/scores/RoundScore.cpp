#include "state/scores/RoundScore.h"

#include <algorithm>
#include <string>
#include <utility>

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

constexpr double pauseBeforePraise = 1;  // seconds after the clear that earned it

std::string Name(BestScoreType period) { return std::string(NameOf(period)); }

}  // namespace

RoundScore::RoundScore() : RoundScore(GameGlobals::Round) {}

void RoundScore::EndOldPeriods() {
  if (RoundRules::Get().BestScores().isOn) _bests.EndOldPeriods();
}

void RoundScore::BeginRound() {
  EndOldPeriods();  // a new day may have begun since the game was opened
  PlayerScores::SetCurScore(0);
  _beaten = BestScoreType::None;
  BestGoal goal = GoalOfNewRound();
  if (goal.period != BestScoreType::None) _goal = goal;
  Tell(ResetScore{goal});
  FollowScore();
}

void RoundScore::GoOnWithRound() { FollowScore(); }

BestGoal RoundScore::GoalOfNewRound() const {
  return _bests.GoalOfNewRound(RoundRules::Get().BestScores().maxGapToTarget);
}

std::optional<ShowBestScoreGoal> RoundScore::TakeGoalToShow() {
  BestGoal goal = GoalOfNewRound();
  if (!RoundRules::Get().BestScores().isOn || goal.period == BestScoreType::None || !TakeBannerTurn()) {
    ShowAsItStands();
    return {};
  }
  Reports::Get().TopicEvent("topic-8oxtzugdc", "roundstart_banner_viewed");
  Reports::Get().Event("Round_Start_Best_Score_Banner_Show",
                       engine::Json::Object({{"type", Name(goal.period)}}));
  return ShowBestScoreGoal{goal};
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

void RoundScore::KeepGoal() {
  _round.bests.target = _goal.period;
  _round.bests.targetScore = _goal.score;
}

void RoundScore::AddScore(int score) {
  int now = PlayerScores::CurScore() + score;
  PlayerScores::SetCurScore(now);
  PlayerScores::RaiseCurBestScore(now);
  _scoredAt = engine::Clock::Game();
  Announce(RoundProgressed{RoundProgressed::By::Score});
}

void RoundScore::ShowAsItStands() {
  if (_goal.period == BestScoreType::None) RestoreGoal();
  NoteNewBest();
  FollowScore();
  Tell(ShowScore{.score = PlayerScores::CurScore(), .goal = _goal});
}

void RoundScore::ShowGain() {
  if (_goal.period == BestScoreType::None) RestoreGoal();
  bool isNewBest = NoteNewBest();
  FollowScore();
  // Also when the best was beaten before the game was closed and opened again.
  bool isFirstAboveBest = PlayerScores::IsNewBest() && std::exchange(_round.bests.isFirstLook, false);
  Tell(ShowScore{.score = PlayerScores::CurScore(),
                 .isCountedUp = true,
                 .isNewBest = isNewBest,
                 .isFirstAboveBest = isFirstAboveBest});
}

// True when the score has just passed the player's best.
bool RoundScore::NoteNewBest() {
  if (PlayerScores::CurScore() <= PlayerScores::BestScore() || PlayerScores::IsNewBest()) return false;
  PlayerScores::MarkNewBest();
  return true;
}

// A round that goes on after a restart: what it had beaten already stands in its statistics.
void RoundScore::RestoreGoal() {
  _beaten = _round.bests.reached;
  ChaseNextBest();
}

// Above all of them he chases nothing but his own score.
void RoundScore::ChaseNextBest() {
  _goal = _bests.NextAbove(PlayerScores::CurScore());
  if (_goal.period == BestScoreType::None) _goal = {BestScoreType::all_time, PlayerScores::CurScore()};
  KeepGoal();
  _round.bests.reached = _beaten;
  _round.Store();
}

void RoundScore::FollowScore() { _worthOfCell = RoundRules::Get().UnitScoreFor(PlayerScores::CurScore()); }
void RoundScore::FollowLevel(int score) { _worthOfCell = RoundRules::Get().UnitScoreFor(score); }

bool RoundScore::TakeBeatenBest() {
  if (PlayerScores::CurScore() == 0) return false;
  BestScoreType beaten = _bests.TakeBeaten(PlayerScores::CurScore(), _round.bests.beaten);
  if (beaten == BestScoreType::None) return false;
  _beaten = beaten;
  ChaseNextBest();
  return true;
}

engine::Task<> RoundScore::Celebrate() {
  // Counted from the clear that did it: the player shouldn't wait longer than he has to.
  double passed = engine::Clock::Game() - _scoredAt;
  co_await engine::Seconds(std::max(0.0, pauseBeforePraise - passed));
  co_await Ask(ShowBeatenBest{_beaten, _goal});
}

void RoundScore::CountRound() {
  if (PlayerScores::CurScore() != 0) _bests.CountRound(PlayerScores::CurScore(), PlayerScores::TotalRound());
}

bool RoundScore::IsAllTimeBest() const {
  if (!RoundRules::Get().BestScores().isOn) return PlayerScores::IsNewBest();
  return BeatenPeriod() == BestScoreType::all_time;
}

BestScoreType RoundScore::BeatenPeriod() const {
  // The last slide may have beaten it, too late for the board to notice.
  return _bests.IsAboveAll(PlayerScores::CurScore()) ? BestScoreType::all_time : _beaten;
}

}  // namespace game
