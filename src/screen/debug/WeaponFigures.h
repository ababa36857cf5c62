#pragma once
#include <string_view>

#include "board/Announcements.h"
#include "controls/Button.h"
#include "scene/Component.h"

namespace game {

// Tells testers on the screen how the weapons fare, a line for each figure. A button on it can have the next
// row made by one: tap="weapon" argument="fit1".
class WeaponFigures : public engine::Component, public engine::Operator {
 public:
  void Started() override;
  bool Operate(std::string_view operation, std::string_view weapon) override;

 private:
  void Reset();
  void Say();

  BoardWeighed _board;
  int _used = 0, _solved = 0;
};

}  // namespace game
