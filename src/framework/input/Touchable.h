#pragma once
#include <any>
#include <functional>
#include <string>

#include "base/Vec.h"
#include "scene/Component.h"

namespace OVF {

// Stands on what a finger can take hold of: each block of the board has one. A graphic on the same object
// must take touches, else the finger doesn't feel it.
class Touchable : public engine::Component {
 public:
  // What it is, for those who ask the finger: the board keeps the block's record here.
  int intID = 0;
  std::string stringID;
  std::any objectID;

  // How its place in a space of its own is found; the 3D board looks through its camera.
  std::function<engine::Vec2(engine::Vec2 screen)> canvasCamera;

  // A point of the screen as seen from the object's pivot, in its own units but without its turn.
  engine::Vec2 ToLocal(engine::Vec2 screen) const;

  static Touchable& GetTouchable(engine::Object& object);
  static bool AnyEnabled() { return _enabled > 0; }

  void Shown() override { ++_enabled; }
  void Hidden() override { --_enabled; }

 private:
  static inline int _enabled = 0;
};

}  // namespace OVF
