#pragma once
#include <functional>

#include "motion/Path.h"
#include "screen/effects/Effect.h"
#include "screen/effects/EffectPool.h"

namespace game {

// Lights that fly over the board, each with a tail that follows its way.
class FlyingLights : public Effect {
 public:
  void Send(const engine::Path& way, float seconds, std::function<void()> arrived);

 private:
  EffectPool _lights{"FlyingLightEff", 2};
};

}  // namespace game
