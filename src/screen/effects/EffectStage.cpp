#include "screen/effects/EffectStage.h"

#include "motion/Tween.h"

namespace game {

void EffectStage::After(float seconds, std::function<void()> what) {
  using engine::Tween;
  engine::Start(Tween::Row(&Owner()).Wait(seconds).Call(std::move(what)));
}

void EffectStage::Celebrate(engine::Object& banner) {
  if (_celebrated) _celebrated->Hide();
  _celebrated = banner;
  banner.ToFront();
  banner.Show();
}

}  // namespace game
