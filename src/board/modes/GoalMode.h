#pragma once
#include "board/modes/GameMode.h"

namespace game {

// A level with a goal. Its rows are made to suit the level, and the main game's round waits untouched.
class GoalMode : public GameMode {
 public:
  bool KeepsTables() const override { return false; }
  bool CountsForPlayer() const override { return false; }
  bool KeepsRound() const override { return false; }
  GoalLevel* Goal() const override = 0;
  SecondChanceRules SecondChance() const override = 0;

  void CountSlide() const override {}
  void CountRows(int) const override {}

  Row TakeRow(WaitingRows& waiting) const override;
  void PrepareRow(WaitingRows& waiting) const override;
  engine::Task<> Freeze(const RoundSteps& /*steps*/) const override { co_return; }
};

}  // namespace game
