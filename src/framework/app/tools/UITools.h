#pragma once
#include <algorithm>

#include "depth/Vec3.h"

namespace game {

// Ways that things fly, on the screen or through a space with depth.
class UITools {
 public:
  // Where something is that is thrown from start to end and flies `height` above the straight way.
  template <class Place = engine::Vec2>
  static Place Parabola(Place start, Place end, float height, float t) {
    Place place = start + (end - start) * std::clamp(t, 0.f, 1.f);
    place.y += 4 * height * (t - t * t);
    return place;
  }
  // Where something is that flies from start to end and is drawn towards `control` on its way; t goes from 0
  // to 1.
  template <class Place = engine::Vec2>
  static Place GetBezierPoint(float t, Place start, Place control, Place end) {
    float left = 1 - t;
    return start * (left * left) + control * (2 * t * left) + end * (t * t);
  }
};

}  // namespace game
