#pragma once
#include "base/Fields.h"
#include "scene/Component.h"

namespace game {

// The view behind the board. Where a window is wider than its middle picture, the sea goes on at both sides.
class Backdrop : public engine::Component {
 public:
  engine::Ref<engine::Object> middle, sides;
  Fields(middle, sides)

  void Shown() override { Fit(); }
  void EachFrame(double) override { Fit(); }

 private:
  void Fit();
};

}  // namespace game
