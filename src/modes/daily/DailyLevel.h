#pragma once
#include "board/modes/GoalMode.h"

namespace game {

// A level of the daily challenge.
class DailyLevel final : public GoalMode {
 public:
  std::string_view Scene() const override { return "GameScene5"; }
  std::string_view Section() const override { return "dc"; }
  void AddLoop(engine::Object& screen) const override;
  GoalLevel* Goal() const override;
  bool IsLesson() const override;
  SecondChanceRules SecondChance() const override;
  bool CountsTime() const override { return false; }
  bool ShowsLevelUp() const override { return false; }
  float RiseSeconds() const override { return 0.15f; }
  std::string_view AdPrefix() const override { return "dc_"; }
};

}  // namespace game
