#pragma once
#include "base/Fields.h"
#include "scene/Component.h"

namespace game {

// On tall phones there is more room around the board than it needs: it moves down a little, towards the
// thumb. And what stands above it keeps clear of a camera in the screen. Its object fills the canvas.
class SitsLower : public engine::Component {
 public:
  float by = 130;  // on a screen of 9 to 21
  Fields(by)

  void Created() override;
  void Shown() override { Fit(); }
  void EachFrame(double) override { Fit(); }

 private:
  void Fit();
  float _coveredPixels = 0;
};

}  // namespace game
