#pragma once
#include "base/Event.h"
#include "base/Fields.h"
#include "input/Press.h"

namespace engine {

// A bar that shows how much of something there is: time that runs out, a goal that comes nearer. When it
// `follows`, the player sets it with a finger.
class Slider : public Pressable {
 public:
  float value = 0;   // 0 to 1
  Ref<Object> fill;  // reaches from the bar's left end to the value
  Ref<Object> knob;  // stands at the value
  bool follows = false;
  Fields(value, fill, knob, follows)

  Event<float> changed;  // also when code sets it

  void Set(float share);

  void Created() override { Arrange(); }
  void AfterFrame() override { Arrange(); }
  void Pressed(const Finger& finger) override { Follow(finger); }
  void Dragged(const Finger& finger) override { Follow(finger); }

 private:
  void Arrange();
  void Follow(const Finger& finger);
};

}  // namespace engine
