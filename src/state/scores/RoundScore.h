#pragma once
#include <optional>

#include "app/Singleton.h"
#include "base/Task.h"
#include "state/records/RoundStatus.h"
#include "state/scores/PeriodBests.h"
#include "state/scores/ScoreRequests.h"

namespace game {

// The score of the running round: what a cleared cell is worth, which best the player is chasing and which
// one the round has beaten. What the screen hears of it stands in ScoreRequests.h.
class RoundScore : public Singleton<RoundScore> {
 public:
  RoundScore();  // of the round that the player plays
  explicit RoundScore(RoundStatus& round) : _round(round) {}

  void EndOldPeriods();  // yesterday's best isn't today's
  void BeginRound();
  void GoOnWithRound();  // it was saved
  // The goal of a new round, when it is time to show that.
  std::optional<ShowBestScoreGoal> TakeGoalToShow();
  void KeepGoal();  // in the round's statistics, which a new round begins anew

  void AddScore(int score);
  void ShowAsItStands();
  void ShowGain();  // the player has just scored

  int WorthOfCell() const { return _worthOfCell; }
  void BeginLevel() { _worthOfCell = 1; }
  void FollowLevel(int score);  // which has a score of its own

  bool TakeBeatenBest();  // true when the score has just passed a best
  engine::Task<> Celebrate();
  void CountRound();  // it is over
  void RaiseAllTimeBest(int score) { _bests.RaiseAllTimeBest(score); }

  const PeriodBests& Bests() const { return _bests; }
  BestScoreType BeatenPeriod() const;  // the longest whose best the round has beaten
  bool IsAllTimeBest() const;          // the round has beaten the player's best of all

 private:
  RoundStatus& _round;
  PeriodBests _bests;
  double _scoredAt = 0;
  BestScoreType _beaten = BestScoreType::None;
  BestGoal _goal;
  int _worthOfCell = 1;
  bool _isColdStart = true;

  BestGoal GoalOfNewRound() const;
  void RestoreGoal();
  void ChaseNextBest();
  void FollowScore();  // the higher, the more a cell is worth
  bool NoteNewBest();
  bool TakeBannerTurn();  // false when it isn't time for one
};

}  // namespace game
