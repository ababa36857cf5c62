#pragma once
#include "canvas/Image.h"

namespace game {

// A bar that fills from one side and is round at both ends, however little of it is filled.
class RoundBar : public engine::Image {
 public:
  void Draw(engine::Painter& painter, const engine::Transform& at, float alpha) override;
};

}  // namespace game
