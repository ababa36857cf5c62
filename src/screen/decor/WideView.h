#pragma once
#include "base/Fields.h"
#include "scene/Component.h"

namespace game {

// A view to the horizon. Where the window is wider than its middle picture, the sea goes on at both sides.
class WideView : public engine::Component {
 public:
  engine::Ref<engine::Object> middle, sides;
  Fields(middle, sides)

  void Shown() override { Fit(); }
  void EachFrame(double) override { Fit(); }

 private:
  void Fit();
};

}  // namespace game
