#pragma once
#include <cmath>

#include "input/Touchable.h"
#include "scene/Object.h"

namespace OVF {

using engine::Vec2;

template <class Side>
Vec2 TouchableOf<Side>::ToLocal(Vec2 screen) {
  if (!std::exchange(_cameraIsChosen, true) && !canvasCamera) canvasCamera = _globalCamera;
  if (canvasCamera) return canvasCamera(screen);
  if constexpr (std::is_same_v<Side, Tasks::FrameworkSide>) return Owner().FromScreen(screen);
  engine::Transform at = Owner().ToScreen();
  Vec2 scale(std::hypot(at.a, at.b), std::hypot(at.c, at.d));
  return scale.x > 0 && scale.y > 0 ? (screen - Vec2{at.dx, at.dy}) / scale : Vec2();
}

template <class Side>
TouchableOf<Side>& TouchableOf<Side>::GetTouchable(engine::Object& object) {
  return object.GetOrAdd<TouchableOf>();
}

}  // namespace OVF
