#pragma once
#include "scene/Component.h"

namespace engine {

// Of everything below its object only what lies inside the object's box is seen and can be touched.
class Mask : public Component {
 public:
  void Draw(Painter& painter, const Transform& at, float alpha) override;
  void DrawEnd(Painter& painter) override;
};

}  // namespace engine
