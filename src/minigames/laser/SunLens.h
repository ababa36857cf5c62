#pragma once
#include <vector>

#include "canvas/Stroke.h"
#include "minigames/laser/CrackedWall.h"

namespace game {

// The sun-lens above the lever. Its light falls straight down from its object's origin and is thrown back by
// what it meets, against the ceiling and the wall that shield the turtle.
class SunLens : public engine::Component {
 public:
  // The light on its way down and thrown back, each with a soft shine round it. They lie on the canvas, with
  // its origin.
  engine::Ref<engine::Stroke> down, back, downShine, backShine;
  engine::Ref<engine::Object> dot;     // where it ends
  engine::Ref<engine::Object> embers;  // that fly there while it is fierce
  std::vector<engine::Ref<CrackedWall>> walls;
  std::vector<const engine::Sprite*> rays, shines;  // gentle and fierce
  Fields(down, back, downShine, backShine, dot, embers, walls, rays, shines)

  void BeFierce(bool isFierce);
  void Break();  // for good
  void Hush();   // it goes on without a sound

  void Started() override;
  void AfterFrame() override;  // when the lever has turned

 private:
  engine::Task<> Open();
  void LightUp(bool isOn);
  bool _isOn = false;
};

}  // namespace game
