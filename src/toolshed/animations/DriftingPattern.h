#pragma once
#include "base/Fields.h"
#include "canvas/Image.h"

namespace game {

// The pattern on its object's picture drifts for ever, as clouds or plants in a current do.
class DriftingPattern : public engine::Component {
 public:
  engine::Vec2 speed{-0.05f, -0.05f};  // widths and heights a second, below 0 to the right and up
  Fields(speed)

  void AfterFrame() override;
};

}  // namespace game
