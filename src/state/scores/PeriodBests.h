#pragma once
#include <array>
#include <span>
#include <string_view>
#include <vector>

#include "state/scores/ScoreInfo.h"

namespace game {

std::string_view NameOf(BestScoreType period);

// The player's bests of the day, week, month, year and of all time. When a period is over its best begins
// anew, so that there is always something within reach to beat.
class PeriodBests {
 public:
  PeriodBests();  // as the phone remembers them
  void EndOldPeriods();
  // A round is over; `rounds` of the player's life, without it.
  void CountRound(int score, int rounds);
  void RaiseAllTimeBest(int score);

  int Of(BestScoreType period) const;
  std::vector<BestGoal> All() const;
  bool IsAboveAll(int score) const;
  // What to chase: at a round's start something that the last round has nearly reached, then the next best
  // above the score. `maxGap` is how far above the last round's score the first may lie, as a share of it.
  BestGoal GoalOfNewRound(double maxGap) const;
  BestGoal NextAbove(int score) const;
  // The longest period whose best this score beats, and that the round hasn't `beaten` yet; now it has.
  BestScoreType TakeBeaten(int score, std::span<bool> beaten) const;

 private:
  std::array<ScoreInfo, 5> _periods;
  int _lastRoundScore = 0;

  static bool IsOver(const ScoreInfo& info);
  void Restart(ScoreInfo& info, int score);
  static bool Beat(ScoreInfo& info, int score, int rounds);
  static void Report(const ScoreInfo& info, int score, int rounds);
  void KeepLastRoundScore(int score);
  void Save() const;
};

}  // namespace game
