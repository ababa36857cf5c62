#pragma once
#include "depth/DepthView.h"
#include "input/TouchManager.h"
#include "scene/Object.h"
#include "scene/World.h"

namespace OVF {

template <class Side>
Vec2 TouchFingerOf<Side>::ScaledPosition() const {
  return screenPosition * TouchManagerOf<Side>::ScalingFactor();
}
template <class Side>
Vec2 TouchFingerOf<Side>::ScaledDelta() const {
  return ScreenDelta() * TouchManagerOf<Side>::ScalingFactor();
}

template <class Side>
std::vector<engine::Graphic*> TouchFingerOf<Side>::HitUI() const {
  return TouchManagerOf<Side>::HitUI(screenPosition);
}
template <class Side>
bool TouchFingerOf<Side>::IsOverUIControl(const engine::Object& object) const {
  return TouchManagerOf<Side>::PointOverUIControl(screenPosition, object, true);
}

template <class Side>
engine::Ray TouchFingerOf<Side>::RayThrough(Vec2 screen, const engine::DepthView* camera) {
  if (!camera) {
    auto all = engine::World::All<engine::DepthView>();
    if (all.empty()) return {};
    camera = all.front();
  }
  return camera->Through(screen);
}

template <class Side>
Vec2 TouchFingerOf<Side>::Local(Vec2 screen) const {
  return touchable ? touchable->ToLocal(screen) : Vec2();
}
template <class Side>
float TouchFingerOf<Side>::TouchableScale() const {
  return touchable ? touchable->Owner().place.scale.x : 0;
}

}  // namespace OVF
