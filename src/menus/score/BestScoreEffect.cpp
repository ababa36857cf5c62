#include "menus/score/BestScoreEffect.h"

#include "menus/score/BestScorePeriod.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "services/audio/ManagerAudio.h"

namespace game {

void BestScoreEffect::Opened(BestScoreType type, std::function<void()> closed) {
  _closeCb = std::move(closed);
  const BestScorePeriod* period = BestScorePeriod::Of(type);
  engine::Animator* animator = Owner().Get<engine::Animator>();
  auto end = [this] {
    if (auto closed = std::exchange(_closeCb, nullptr)) closed();
    Close();
  };
  if (!period || !animator) return end();
  text->SayWords(period->beaten);
  crown->SetSprite(period->crown);
  animator->Play("vfx_break_best_score", end);
  Start(engine::Tween::Row(&Owner()).Wait(0.1f).Call([] { ManagerAudio::PlaySound("newBest"); }));
}

}  // namespace game
