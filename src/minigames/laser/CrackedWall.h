#pragma once
#include "base/Vec.h"
#include "scene/Component.h"

namespace game {

// The cracks of a wall, a picture that is seen from its beginning as far as light has burnt them. They run
// after the light along the wall and never close again.
class CrackedWall : public engine::Component {
 public:
  void Created() override;
  void Burn(engine::Vec2 at);  // on the screen; elsewhere than on this wall it does nothing
};

}  // namespace game
