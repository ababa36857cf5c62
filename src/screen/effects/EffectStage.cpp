#include "screen/effects/EffectStage.h"

#include "motion/Tween.h"

namespace game {

void EffectStage::After(float seconds, std::function<void()> what) {
  using engine::Tween;
  engine::Start(Tween::Row(&Owner()).Wait(seconds).Call(std::move(what)));
}

}  // namespace game
