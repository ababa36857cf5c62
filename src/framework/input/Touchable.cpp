#include "input/Touchable.h"

#include <cmath>

#include "scene/Object.h"

namespace OVF {

using engine::Vec2;

Vec2 Touchable::ToLocal(Vec2 screen) const {
  if (canvasCamera) return canvasCamera(screen);
  engine::Transform at = Owner().ToScreen();
  Vec2 scale(std::hypot(at.a, at.b), std::hypot(at.c, at.d));
  return scale.x > 0 && scale.y > 0 ? (screen - Vec2{at.dx, at.dy}) / scale : Vec2();
}

Touchable& Touchable::GetTouchable(engine::Object& object) { return object.GetOrAdd<Touchable>(); }

}  // namespace OVF
