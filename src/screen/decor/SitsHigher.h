#pragma once
#include "base/Fields.h"
#include "scene/Component.h"

namespace game {

// On very tall phones there is more room above and below the board than it needs: it moves up a little, away
// from the hand. Its object fills the canvas.
class SitsHigher : public engine::Component {
 public:
  float by = 80;  // on a screen of 9 to 21
  Fields(by)

  void Shown() override { Fit(); }
  void EachFrame(double) override { Fit(); }

 private:
  void Fit();
};

}  // namespace game
