#pragma once
#include "board/modes/GoalMode.h"

namespace game {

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
  int Theme() const override;  // each journey has its own
  bool HelpsPlayer() const override;
  std::string_view AdPrefix() const override { return "events_"; }
};

}  // namespace game
