#pragma once
#include "base/Ref.h"
#include "scene/Object.h"
#include "screen/effects/Effect.h"

namespace game {

// The second chance: a wave gathers over the board, breaks over its highest rows and takes them along. The
// round clears them one after the other, from the top; the wave's edge is always just below.
class BreakingWave : public Effect {
 public:
  void Roll(int lowestRow);

 private:
  engine::Ref<engine::Object> _wave;
};

}  // namespace game
