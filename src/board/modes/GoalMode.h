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
  SecondChanceStrategy SecondChance() const override = 0;

  void CountSlide() const override {}
  void CountRows(int) const override {}

  Row TakeRow() const override;
  void PrepareRow() const override;
  engine::Task<> Freeze() const override { co_return; }
};

// The daily challenge.
class DailyLevel final : public GoalMode {
 public:
  SceneName Scene() const override { return SceneName::GameScene5; }
  std::string_view Section() const override { return "dc"; }
  GoalLevel* Goal() const override;
  bool IsLesson() const override;
  SecondChanceStrategy SecondChance() const override;
  bool CountsTime() const override { return false; }
  bool ShowsLevelUp() const override { return false; }
  float RiseSeconds() const override { return 0.15f; }
  std::string_view AdPrefix() const override { return "dc_"; }
};

// A level on the journey's map. Ice and scores can be its goal, so its clears are counted for it.
class JourneyLevel : public GoalMode {
 public:
  SceneName Scene() const override { return SceneName::JourneyScene; }
  std::string_view Section() const override { return "event"; }
  GoalLevel* Goal() const override;
  SecondChanceStrategy SecondChance() const override;
  bool CountsForGoal() const override { return true; }
  bool CollectsIce() const override { return true; }
  float SideGapRate() const override;
  engine::Task<> Freeze() const override;
  bool HelpsPlayer() const override;
  std::string_view AdPrefix() const override { return "events_"; }
};

}  // namespace game
