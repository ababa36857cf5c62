#pragma once
#include <vector>

#include "base/Fields.h"
#include "draw/Sprite.h"
#include "scene/Component.h"

namespace engine {

// Of everything below its object only what lies inside the object's box is seen and can be touched. A picture
// or a shape masks with its own outline.
class Mask : public Component {
 public:
  const Sprite* sprite = nullptr;  // as opaque as it is at each point, so much is seen there
  std::vector<Vec2> points;        // of the shape, from the object's pivot; they may be those of a skeleton
  Fields(sprite, points)

  bool Contains(Vec2 point) const;

  void Draw(Painter& painter, const Transform& at, float alpha) override;
  void DrawEnd(Painter& painter) override;
};

}  // namespace engine
