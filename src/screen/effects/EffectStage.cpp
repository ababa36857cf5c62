#include "screen/effects/EffectStage.h"

#include "motion/Tween.h"

namespace game {

EffectStage& Effect::Stage() const { return Owner().GetOrAdd<EffectStage>(); }

void EffectStage::After(float seconds, std::function<void()> what) {
  using engine::Tween;
  engine::Start(Tween::Row(&Owner()).Wait(seconds).Call(std::move(what)));
}

void EffectStage::Nudge(engine::Object& object, float way, std::string_view name) {
  using engine::Tween;
  constexpr int leans = 3;
  constexpr float leanSeconds = 0.2f, pauseSeconds = 0.05f, restSeconds = 1.5f;
  float home = object.Position().x;
  Tween row = Tween::Row(&object);
  for (int i = 0; i < leans; ++i)
    row.Next(Tween::MoveX(object, home + way, leanSeconds).After(pauseSeconds))
        .Next(Tween::MoveX(object, home, leanSeconds).After(pauseSeconds));
  engine::Start(row.Wait(restSeconds).Endless().Unscaled().Named(name));
}

void EffectStage::Celebrate(engine::Object& banner) {
  if (_celebrated) _celebrated->Hide();
  _celebrated = banner;
  banner.ToFront();
  banner.Show();
}

}  // namespace game
