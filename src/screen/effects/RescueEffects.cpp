#include "screen/effects/RescueEffects.h"

#include "motion/Tween.h"
#include "scene/Template.h"
#include "screen/board/BlockItem.h"
#include "screen/effects/EffectStage.h"

namespace game {

using namespace engine;

namespace {

constexpr std::string_view nudge = "b421Eff";
constexpr float lean = 10;
constexpr float darkSeconds = 0.1f;

}  // namespace

void RescueEffects::ShowOffer(BlockItem& item) {
  if (IsOffering()) return;
  if (!_offer) _offer = Object::Make(Templates::Find("B421"), &item.Owner());
  if (!_offer) return;
  _offer->MoveTo(&item.Owner());
  _offer->SetPosition(item.Owner().Size() / 2);
  _offer->Show();
  Tweens::Stop(nudge);  // of one that went with its block
  EffectStage::Nudge(*_offer, lean, nudge);
}

void RescueEffects::HideOffer() {
  if (!IsOffering()) return;
  Tweens::Stop(nudge);
  _offer->Hide();
  _offer->MoveTo(Stage().effGroup.Get());
}

// Covers the canvas, and the screen where that is larger.
void RescueEffects::Darken() {
  if (!Stage().effGroup) return;
  if (!_mask) _mask = Object::Make(Templates::Find("BlackMaskEff"), Stage().effGroup.Get());
  if (!_mask) return;
  _mask->SetSize(Stage().Reach() * 2);  // the board's middle is not the screen's
  _mask->ToFront();
  _mask->Show();
  _mask->alpha = 0;
  Start(Tween::Fade(*_mask, 1, darkSeconds));
}

void RescueEffects::Lighten() {
  if (_mask) _mask->Hide();
}

void RescueEffects::ShakeBoard() {
  constexpr float frame = 1.f / 60;
  Object& board = Owner();
  Start(Tween::Row(&board)
            .Next(Tween::Turn(board, -1, frame))
            .Next(Tween::Turn(board, 1, frame * 2))
            .Next(Tween::Turn(board, -1, frame * 2))
            .Next(Tween::Turn(board, 0, frame))
            .Unscaled());
}

}  // namespace game
