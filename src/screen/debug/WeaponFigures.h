#pragma once
#include <string_view>

#include "board/Announcements.h"
#include "scene/Component.h"

namespace game {

// Tells testers on the screen how the weapons fare, a line for each figure.
class WeaponFigures : public engine::Component {
 public:
  void Started() override;

 private:
  void Reset();
  void Say();

  BoardWeighed _board;
  int _used = 0, _solved = 0;
};

}  // namespace game
