/*
 * Fills and arranges a speech bubble: its pointer, its words, the picture beside them and the hint
 * to tap. SetType decides which pointer shows, and SetArrowPos needs the same type, or it moves
 * one that is hidden. NeedTapContinue has to be set before the words, because SetText reads it
 * once to start the wait that ends in CanClose.
 */
#include "screen/guide/GuideText.h"

#include <fmt/format.h>

#include "base/Clock.h"
#include "motion/Animator.h"
#include "motion/Skeleton.h"

namespace game {

using namespace engine;

void GuideText::Created() {
  continueText->Hide();
  Skeleton* kip = manPhoto->GetBelow<Skeleton>();
  // Whichever animation ends, "daiji2" follows, so Kip returns to it after PlayPhotoIdleAnim and,
  // as its own end leads here too, stays in it.
  if (kip) kip->onComplete = [kip](const std::string&) { kip->Play("daiji2", false); };
}

void GuideText::SetType(Type type) {
  bottomArrow->Show(type == Type::Bottom);
  topArrow->Show(type == Type::Above);
  topTriangle->Show(type == Type::Top);
  if (type == Type::Tools) continueText->Show();
  if (type != Type::Top) return;
  // Without Kip beside it the text stands in the middle.
  manPhoto->Hide();
  // The label sits in two nested boxes; both lose their sideways offset and keep their height.
  Object* box = guideText->Owner().Parent();
  for (Object* object : {box, box->Parent()}) object->SetPosition({0, object->Position().y});
}

void GuideText::SetText(std::string_view id) {
  guideText->SayWords(id);
  if (NeedTapContinue) Run(AllowTap());
}

// Arguments are named by position: the numbers 5, 2 become "0" = 5 and "1" = 2. Unlike the other
// overload, this one starts no wait for a tap.
void GuideText::SetText(std::string_view id, std::span<const int> numbers) {
  Words::Arguments arguments;
  for (size_t i = 0; i < numbers.size(); ++i)
    arguments.emplace_back(std::to_string(i), std::to_string(numbers[i]));
  guideText->SayWords(id, std::move(arguments));
}

Task<> GuideText::AllowTap() {
  constexpr double readSeconds = 0.5;
  co_await Seconds(readSeconds);
  continueText->Show();
  CanClose = true;
}

void GuideText::SetGuidePhoto(const Sprite* sprite) {
  if (!sprite) return;
  for (auto& child : manPhoto->Children()) child->Hide();
  picture->sprite = sprite;
  picture->TakeNativeSize();
  picture->Owner().Show();
  // The text makes room for it.
  constexpr float room = 60;
  Object& text = guideText->Owner();
  // The left edge is set outright, but the width shrinks by 60 with each picture, so 400 becomes
  // 340.
  text.SetPosition({room, text.Position().y});
  text.SetSize({text.Size().x - room, text.Size().y});
}

void GuideText::PlayPhotoIdleAnim(std::string_view animation) {
  Skeleton* kip = manPhoto->GetBelow<Skeleton>();
  if (kip && kip->Has(animation)) {
    kip->Play(animation, false);
  } else if (Animator* clips = picture->Owner().Get<Animator>()) {
    clips->Play(animation);
  }
}

void GuideText::SetArrowPos(Vec2 position, Type type) {
  if (type == Type::Top) topTriangle->SetPosition(position);
  if (type == Type::Above) {
    topArrow->SetPosition(position);
    // Kip sits at the other end.
    Vec2 seat = manPhoto->Position();
    // The seat keeps its distance from the middle and only changes sides: with the arrow at -120,
    // a seat at -200 moves to 200.
    manPhoto->SetPosition({position.x < 0 ? std::abs(seat.x) : -std::abs(seat.x), seat.y});
  }
  if (type == Type::Bottom) bottomArrow->SetPosition(position);
}

}  // namespace game
