#pragma once
#include "canvas/Label.h"
#include "controls/Button.h"
#include "controls/Cells.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// For testers: all daily levels in one list, whatever day they belong to. The one that is tapped begins on
// the board behind it.
class PickLevelDialog : public NamedDialog {
 public:
  engine::Ref<engine::Cells> levels;
  Fields(levels)

  void Opened();
};

// One of them: its number, and how hard its rows will be.
class DailyLevelItem : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Label> number, difficulty;
  Fields(number, difficulty)

  void Set(int place, int difficulty);                                           // in the library
  bool Operate(std::string_view operation, std::string_view argument) override;  // "level"

 private:
  int _place = 0;
};

}  // namespace game
