#include "input/TouchFinger.h"

#include "input/TouchManager.h"
#include "scene/Object.h"

namespace OVF {

Vec2 TouchFinger::ScaledPosition() const { return screenPosition * TouchManager::ScalingFactor(); }
Vec2 TouchFinger::ScaledDelta() const { return ScreenDelta() * TouchManager::ScalingFactor(); }

Vec2 TouchFinger::Local(Vec2 screen) const { return touchable ? touchable->ToLocal(screen) : Vec2(); }
float TouchFinger::TouchableScale() const { return touchable ? touchable->Owner().place.scale.x : 0; }

}  // namespace OVF
