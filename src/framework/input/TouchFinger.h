#pragma once
#include <vector>

#include "base/Ref.h"
#include "base/Vec.h"
#include "depth/Solids.h"
#include "input/Touchable.h"

namespace engine {
class DepthView;
class Graphic;
}

namespace OVF {

using engine::Vec2;

// What one finger does, from the moment it touches the screen until it leaves, and how it moves the thing
// that it touched first. Places on the screen are in pixels from the lower left.
template <class Side>
class TouchFingerOf {
 public:
  int index = 0;  // 0 is the first finger, or the mouse
  Vec2 startScreenPosition, screenPosition, lastScreenPosition;
  float duration = 0;  // how long it has been down; afterwards, how long it has been gone
  bool down = false, lastDown = false;
  bool cancelled = false;           // a call or another app took it away: the player has decided nothing
  bool tap = false, swipe = false;  // how the press that ends now counts
  int tapCount = 0;                 // taps in a row
  bool startFromUI = false;         // something lay under it when it came down
  engine::Ref<TouchableOf<Side>> touchable;

  bool Down() const { return down && !lastDown; }  // just now
  bool Up() const { return !down && lastDown; }    // just now

  Vec2 StartDelta() const { return screenPosition - startScreenPosition; }
  Vec2 ScreenDelta() const { return screenPosition - lastScreenPosition; }
  Vec2 ScaledPosition() const;
  Vec2 ScaledDelta() const;

  // In the touched thing's own space; nothing touched is nowhere.
  Vec2 TouchPosition() const { return Local(screenPosition); }
  Vec2 LastTouchPosition() const { return Local(lastScreenPosition); }
  Vec2 StartTouchPosition() const { return Local(startScreenPosition); }
  Vec2 TouchDelta() const { return TouchPosition() - LastTouchPosition(); }
  Vec2 StartTouchDelta() const { return TouchPosition() - StartTouchPosition(); }
  // How far to move the touched thing so that it stays under the finger.
  Vec2 DragDelta() const { return TouchDelta() * TouchableScale(); }
  Vec2 StartDragDelta() const { return StartTouchDelta() * TouchableScale(); }

  // What it points at in a space with depth, the first one there is unless another is named.
  engine::Ray GetRay(const engine::DepthView* camera = nullptr) const {
    return RayThrough(screenPosition, camera);
  }
  engine::Ray GetStartRay(const engine::DepthView* camera = nullptr) const {
    return RayThrough(startScreenPosition, camera);
  }

  std::vector<engine::Graphic*> HitUI() const;  // what lies under it now, the topmost first
  bool IsOverUI() const { return !HitUI().empty(); }
  bool IsOverUIControl(const engine::Object& object) const;

 private:
  static engine::Ray RayThrough(Vec2 screen, const engine::DepthView* camera);
  Vec2 Local(Vec2 screen) const;
  float TouchableScale() const;
};

}  // namespace OVF

namespace game {
using TouchFinger = OVF::TouchFingerOf<GameSide>;
}

extern template class OVF::TouchFingerOf<game::GameSide>;
