#pragma once
#include "base/Event.h"
#include "base/Fields.h"
#include "input/Press.h"

namespace OVF {

// Tells once when a finger has rested on its object for long enough.
class LongPressEvent : public engine::Pressable {
 public:
  float durationThreshold = 1;  // seconds of game time
  Fields(durationThreshold)

  engine::Event<> onLongPress;

  void Pressed(const engine::Finger&) override;
  void Dragged(const engine::Finger& finger) override;
  void Released(const engine::Finger&, bool) override { _isPointerDown = false; }
  void Cancelled(const engine::Finger&) override { _isPointerDown = false; }
  void EachFrame(double) override;

 private:
  bool _isPointerDown = false;
  double _timePressStarted = 0;
};

}  // namespace OVF
