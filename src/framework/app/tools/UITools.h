#pragma once
#include "base/Vec.h"

namespace game {

class UITools {
 public:
  // Where something is that flies from start to end and is drawn towards `control` on its way; t goes from 0
  // to 1.
  static engine::Vec2 GetBezierPoint(float t, engine::Vec2 start, engine::Vec2 control, engine::Vec2 end) {
    float left = 1 - t;
    return start * (left * left) + control * (2 * t * left) + end * (t * t);
  }
};

}  // namespace game
