#include "services/dialogs/BaseDialog.h"

#include "motion/Animator.h"
#include "motion/Tween.h"

namespace game {

using engine::Ease;
using engine::Object;
using engine::Tween;
using engine::Vec2;

namespace {

constexpr float beatSeconds = 0.1f;

// Through one size to its own.
void Bounce(Object& content, float from, float through) {
  content.place.scale = {from, from};
  Start(Tween::Row(&content)
            .Next(Tween::Scale(content, through, beatSeconds).With(Ease::Linear))
            .Next(Tween::Scale(content, 1, beatSeconds).With(Ease::Linear)));
}

}  // namespace

std::span<const std::string_view> NamesOf(AnimTypeEnum) {
  static constexpr std::string_view names[] = {"Default", "Small2Big", "ScaleMove"};
  return names;
}

void BaseDialog::PlayShowAnim() {
  if (!isNeedShowAnim || animType == AnimTypeEnum::ScaleMove) return;
  animType == AnimTypeEnum::Small2Big ? PlayAnimSmall2Big() : PlayDefaultAnim();
}

void BaseDialog::PlayCloseAnim(std::function<void()> closed) {
  engine::Animator* animator = Owner().Get<engine::Animator>();
  if (animator && animator->LengthOf("close") > 0) {
    Owner().takesTouches = false;
    animator->Play("close", std::move(closed));
  } else if (closed) {
    closed();
  }
}

void BaseDialog::PlayDefaultAnim() {
  if (content) Bounce(*content, 1.1f, 0.9f);
}

void BaseDialog::PlayAnimSmall2Big() {
  if (content) Bounce(*content, 0.7f, 1.1f);
}

void BaseDialog::PlayMoveScaleAnim(Vec2 startPos, Vec2 endPos) { FlyIn(startPos, 0.1f, endPos, 0.35f); }

void BaseDialog::PlayMoveScaleAnim(Object* startObj, Vec2 endPos) {
  if (!startObj || !content) return;
  FlyIn(content->Parent()->FromScreen(startObj->ScreenPosition()), 0, endPos, 0.15f);
}

void BaseDialog::FlyIn(Vec2 from, float scale, Vec2 to, float seconds) {
  if (!content) return;
  content->place.scale = {scale, scale};
  content->SetPosition(from);
  Start(Tween::Row(content.Get())
            .Next(Tween::Move(*content, to, seconds).With(Ease::Linear))
            .Beside(Tween::Scale(*content, 1.1f, seconds).With(Ease::Linear))
            .Next(Tween::Scale(*content, 1, beatSeconds).With(Ease::Linear)));
}

}  // namespace game
