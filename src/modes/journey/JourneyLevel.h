#pragma once
#include "board/modes/GoalMode.h"

namespace game {

// A level on the journey's map. Ice and scores can be its goal, so its clears are counted for it.
class JourneyLevel : public GoalMode {
 public:
  std::string_view Scene() const override { return "JourneyScene"; }
  std::string_view Section() const override { return "event"; }
  void AddLoop(engine::Object& screen) const override;
  GoalLevel* Goal() const override;
  SecondChanceRules SecondChance() const override;
  bool CountsForGoal() const override { return true; }
  bool CollectsIce() const override { return true; }
  float SideGapRate() const override;
  engine::Task<> Freeze(const RoundSteps& steps) const override;
  int Theme() const override;  // each journey has its own
  bool HelpsPlayer() const override;
  Music BoardMusic() const override;
  std::string_view AdPrefix() const override { return "events_"; }
};

// A board with few moves between two of them. All that the player needs lies there from the beginning: no row
// rises, and there is no second chance.
class SlidleLevel final : public JourneyLevel {
 public:
  void AddLoop(engine::Object& screen) const override;
  SecondChanceRules SecondChance() const override { return {}; }
  void PrepareRow(WaitingRows& /*waiting*/) const override {}
  bool RefillsStack() const override { return false; }
};

}  // namespace game
