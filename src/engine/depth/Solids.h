#pragma once
#include <string_view>

#include "base/Vec.h"
#include "depth/Form.h"

namespace engine {

// From where one looks into a space. The space's plane at depth 0 is the screen itself: what lies there is
// seen where a flat picture would be, and what lies behind it draws together.
struct Eye {
  Vec3 at{0, 0, 10};
  Vec3 sun{-0.4f, 0.8f, 0.6f};  // where the light comes from

  // Where on the plane something is seen.
  Vec2 Sees(Vec3 place) const { return at.Flat() + (place.Flat() - at.Flat()) * (at.z / (at.z - place.z)); }
};

// A way through a space, all zero when there is no space. The direction's length is 1.
struct Ray {
  Vec3 from, direction;
};

// One thing in a space, as it is drawn.
struct SolidPicture {
  Form form = Form::Bar;
  std::string_view look;  // a file in content/shaders/depth
  Vec3 middle, reach;     // half its size
  Turn turn;
  Color color;
  float kind = 0, glow = 0;  // what they mean its look says
};

}  // namespace engine
