#pragma once
#include <string_view>

#include "controls/Button.h"

namespace game {

// The buttons above the board: the settings, and a new round. Both wait for the player's turn, and a second
// tap in a hurry does nothing.
class MenuStrip : public engine::Component, public engine::Operator {
 public:
  void Started() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "open", "restart"

 private:
  static void OpenSettings(std::string_view entrance);
  void Restart();
  double _freeAt = 0;
};

}  // namespace game
