#pragma once
#include "canvas/Label.h"
#include "controls/Button.h"

namespace game {

// For testers, above the board of a level with a goal: how its rows are made just now, and a way to win at
// once.
class LevelTuning : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Label> lines;
  Fields(lines)

  bool Operate(std::string_view operation, std::string_view argument) override;  // "tuning", "win"

 private:
  static std::string Figures();
};

}  // namespace game
