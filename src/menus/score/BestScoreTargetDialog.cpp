#include "menus/score/BestScoreTargetDialog.h"

#include "app/Tools.h"
#include "app/tools/UITools.h"
#include "menus/score/BestScorePeriod.h"
#include "motion/Tween.h"

namespace game {

using engine::Object;
using engine::Tween;
using engine::Vec2;

void BestScoreTargetDialog::Opened(BestScoreType type, int score, std::function<void()> closed) {
  _closeCb = std::move(closed);
  scoreText->Say(Tools::NumToStandard(score));
  if (const BestScorePeriod* period = BestScorePeriod::Of(type)) {
    titleText->SayWords(period->title);
    crown->SetSprite(period->crown);
  }
  Start(Tween::Row(&Owner()).Wait(displayTime).Call([this] { FlyCrown(); }));
}

// In an arc over a point beside the board, to where the strip above the board shows it.
void BestScoreTargetDialog::FlyCrown() {
  Object& flying = crown->Owner();
  Object* center = Object::Find("BestScoreCenterTarget");
  Object* target = Object::Find("BestScoreTarget");
  Vec2 from = flying.ScreenPosition();
  Vec2 over = center ? center->ScreenPosition() : from, to = target ? target->ScreenPosition() : from;
  auto fly = [&flying, from, over, to](float t) {
    flying.SetScreenPosition(UITools::GetBezierPoint(t, from, over, to));
  };
  Start(Tween::Fade(*canvasGroup, 0, disappearTime).With(engine::Ease::Linear));
  Start(Tween::Row(&Owner())
            .Next(Tween::Value(&flying, 0, 1, flyTime, fly).With(engine::Ease::InOutSine))
            .Beside(Tween::Scale(flying, 0.1f, flyTime).With(engine::Ease::InQuad))
            .Call([this] {
              if (auto closed = std::exchange(_closeCb, nullptr)) closed();
              Close();
            }));
}

}  // namespace game
