#pragma once
#include "base/Ref.h"
#include "canvas/Image.h"
#include "canvas/Label.h"
#include "controls/Slider.h"

namespace game {

// The seconds that are left, as a number on a bar. For testers a tap on it wins the round.
class CountdownBar : public engine::Component {
 public:
  engine::Ref<engine::Slider> bar;
  engine::Ref<engine::Image> fill;
  engine::Ref<engine::Label> seconds;
  int warnsFrom = 0;  // seconds left, where the time's end is the player's
  Fields(bar, fill, seconds, warnsFrom)

  void Started() override;

 private:
  void Set(int left);
};

}  // namespace game
