#pragma once
#include <string_view>

#include "input/Touches.h"
#include "scene/Component.h"

namespace engine {

// Something that can be pressed: a button, a switch, a list that scrolls. A finger belongs to the topmost
// graphic below it that takes touches, and of that to the nearest Pressable at or above it, until it leaves
// the screen.
class Pressable : public Component {
 public:
  Pressable();
  void Shown() override;
  double ShownAt() const { return _shownAt; }  // in unscaled time
  virtual void Pressed(const Finger&) {}
  virtual void Dragged(const Finger&) {}
  virtual void Released(const Finger&, bool /*onIt*/) {}
  virtual void Cancelled(const Finger&) {}
  // A list takes over a finger that pressed a button in it and then began to move.
  virtual bool TakesOver(const Finger&) { return false; }

 private:
  double _shownAt = 0;
};

class Presses {
 public:
  static Object* At(Vec2 point);  // what a finger there would press; null: nothing
};

}  // namespace engine
