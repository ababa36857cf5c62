#pragma once
#include <string>
#include <string_view>

#include "controls/Button.h"

namespace game {

// The buttons above the board: the settings, which open as soon as no block moves, and a new round, which
// begins only when none does. A second tap in a hurry does nothing.
class MenuStrip : public engine::Component, public engine::Operator {
 public:
  void Started() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "open", "restart"

 private:
  void OpenSettings(std::string entrance);
  void Restart();

  double _freeAt = 0;
  int _opening = 0;
};

}  // namespace game
