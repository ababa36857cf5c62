#pragma once
#include "base/Vec.h"
#include "scene/Component.h"

namespace game {

// Kip looks at the block that the player pushes, whatever else he does. Stands beside his skeleton.
class Gaze : public engine::Component {
 public:
  void EachFrame(double seconds) override;

 private:
  engine::Vec2 _pupils;  // from where they rest
  float _share = 0;      // of his attention
};

}  // namespace game
