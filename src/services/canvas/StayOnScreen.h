#pragma once
#include "base/Fields.h"
#include "scene/Object.h"

namespace game {

// Keeps something that floats, a bubble above a button, wholly on the screen. What is too large shrinks.
class StayOnScreen : public engine::Component {
 public:
  float screenFactor = 0.95f;  // the share of the screen it may use
  Fields(screenFactor)
  void AfterFrame() override;

 private:
  engine::Box OnScreen() const;
};

}  // namespace game
