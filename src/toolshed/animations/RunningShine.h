#pragma once
#include "base/Fields.h"
#include "canvas/Image.h"

namespace game {

// A band of light that runs over the picture on its object. Clips move `Percent` from 0, before the picture,
// to 1, behind it.
class RunningShine : public engine::Component {
 public:
  float Percent = 0;
  float Angel = 0;  // degrees; 0 is an upright band
  float Width = 2;  // in tenths of the picture
  engine::Color ShineColor;
  Fields(Percent, Angel, Width, ShineColor)

  void AfterFrame() override;
};

}  // namespace game
