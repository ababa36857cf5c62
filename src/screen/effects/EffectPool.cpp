#include "screen/effects/EffectPool.h"

#include "motion/Tween.h"
#include "scene/Template.h"

namespace game {

using namespace engine;

void EffectPool::Prepare() {
  if (std::exchange(_isPrepared, true)) return;
  if (const TemplateNode* from = Templates::Find(_address)) _pool.CreateObject(from, _ahead);
}

Object* EffectPool::Take(Object& parent, Vec2 at) {
  Prepare();
  Object* effect = _pool.HaveObjectBase() ? _pool.Get() : nullptr;
  if (!effect) return nullptr;
  effect->MoveTo(&parent);
  effect->SetPosition(at);
  return effect;
}

Object* EffectPool::TakeFor(float seconds, Object& parent, Vec2 at) {
  Object* effect = Take(parent, at);
  if (effect) Start(Tween::Row(effect).Wait(seconds).Call([this, effect] { Put(effect); }));
  return effect;
}

}  // namespace game
