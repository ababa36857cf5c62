#pragma once
#include <any>
#include <functional>
#include <string>

#include "base/Event.h"
#include "base/Vec.h"
#include "scene/Component.h"
#include "tasks/MainThreadTask.h"

namespace OVF {

template <class Side>
class TouchFingerOf;

// Stands on what a finger can take hold of: each block of the board has one. A graphic on the same object
// must take touches, else the finger doesn't feel it.
//
// The tools in the shed have touchables and a touch manager of their own (`toolshed/input/ToolTouches.h`);
// neither finds the other's.
template <class Side>
class TouchableOf : public engine::Component {
 public:
  // What it is, for those who ask the finger: the board keeps the block's record here.
  int intID = 0;
  std::string stringID;
  std::any objectID;

  // How a point of the screen is found in a space that isn't the canvas: the 3D board looks through its
  // camera. A touchable without one of its own takes the global one when it is first asked.
  using Camera = std::function<engine::Vec2(engine::Vec2 screen)>;
  Camera canvasCamera;
  static void SetGlobalCamera(Camera camera) { _globalCamera = std::move(camera); }

  // A point of the screen as seen from the object's pivot, in its own units. The game's blocks are dragged
  // along the screen however they are turned.
  engine::Vec2 ToLocal(engine::Vec2 screen);

  static TouchableOf& GetTouchable(engine::Object& object);
  static bool AnyEnabled() { return _enabled > 0; }

  // For those who want to hear of this thing alone. The touch manager is silent here: whoever follows the
  // finger passes the word on.
  using Finger = TouchFingerOf<Side>;
  engine::Event<TouchableOf&> OnTouchDown, OnTouchMove, OnTouchUp, OnTouchTap, OnTouchSwipe;
  void EventFingerDown(const Finger&) { OnTouchDown(*this); }
  void EventFingerMove(const Finger&) { OnTouchMove(*this); }
  void EventFingerUp(const Finger&) { OnTouchUp(*this); }
  void EventFingerTap(const Finger&) { OnTouchTap(*this); }
  void EventFingerSwipe(const Finger&) { OnTouchSwipe(*this); }

  void Shown() override { ++_enabled; }
  void Hidden() override { --_enabled; }

  static void Reset() { _globalCamera = nullptr; }

 private:
  bool _cameraIsChosen = false;
  static inline Camera _globalCamera;
  static inline int _enabled = 0;
};

}  // namespace OVF

namespace game {
using Touchable = OVF::TouchableOf<GameSide>;
}

extern template class OVF::TouchableOf<game::GameSide>;
