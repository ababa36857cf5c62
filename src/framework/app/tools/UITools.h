#pragma once
#include <algorithm>

#include "base/Vec.h"

namespace game {

class UITools {
 public:
  // Where something is that is thrown from start to end and flies `height` above the straight way.
  static engine::Vec2 Parabola(engine::Vec2 start, engine::Vec2 end, float height, float t) {
    engine::Vec2 place = Mix(start, end, std::clamp(t, 0.f, 1.f));
    return {place.x, place.y + 4 * height * (t - t * t)};
  }
  // Where something is that flies from start to end and is drawn towards `control` on its way; t goes from 0
  // to 1.
  static engine::Vec2 GetBezierPoint(float t, engine::Vec2 start, engine::Vec2 control, engine::Vec2 end) {
    float left = 1 - t;
    return start * (left * left) + control * (2 * t * left) + end * (t * t);
  }
};

}  // namespace game
