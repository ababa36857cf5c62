#include "canvas/Cover.h"

#include <algorithm>

#include "scene/Object.h"

namespace engine {

void Cover::Fit() {
  if (!Owner().Parent()) return;
  Vec2 room = Owner().Parent()->Size(), size = Owner().Size();
  if (size.x <= 0 || size.y <= 0) return;
  float scale = std::max({room.x / size.x, room.y / size.y, 1.f});
  Owner().place.scale = {scale, scale};
}

}  // namespace engine
