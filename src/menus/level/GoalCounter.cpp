#include "menus/level/GoalCounter.h"

#include <fmt/format.h>

#include <algorithm>

#include "board/Announcements.h"
#include "buses/Announce.h"
#include "menus/Announcements.h"
#include "menus/level/GoalPicture.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "services/audio/ManagerAudio.h"
#include "services/phone/ManagerVibrator.h"
#include "state/records/SpecialKind.h"

namespace game {

using namespace engine;

namespace {

constexpr float flightSeconds = 0.7f, trailSeconds = 0.8f, landingSeconds = 0.5f;
constexpr float checkAfter = 0.3f, filledAfter = 1;  // the last one has landed
constexpr float flightBow = 160;                     // how far to the side it swings

std::string_view WayOf(SpecialKind kind) {
  return kind == SpecialKind::Ice ? "Ice" : kind == SpecialKind::Stone ? "Stone" : "Gem";
}

}  // namespace

void GoalCounter::Created() {
  On<SpecialCollected>(Owner(), [this](const SpecialCollected& item) { Fly(item.block, item.at); });
  On<GoalLanded>(Owner(), [this](const GoalLanded& goal) {
    if (goal.kind == _kind) Appear();
  });
  On<GoalsAppear>(Owner(), [this] { Appear(); });
}

// The next level has counters of its own.
void GoalCounter::Destroyed() {
  for (auto* effects : {&_flights, &_landings})
    if (*effects) (*effects)->Clear();
}

void GoalCounter::Set(SpecialKind kind, int count) {
  _kind = kind;
  _left = count;
  _isFilled = count <= 0;
  _flights.emplace(fmt::format("{}Flight", WayOf(kind)));
  _landings.emplace(fmt::format("{}Landing", WayOf(kind)));
  GoalPicture::Show(*picture, kind);
  number->Say(std::to_string(count));
  body->Hide();
}

void GoalCounter::Appear() {
  body->Show();
  Owner().Part<Animator>().Play("appear");
}

void GoalCounter::Fly(const Block& cleared, const Vec2& from) {
  if (cleared.special != _kind || (cleared.IsFrozen() && _kind != SpecialKind::Ice)) return;
  ManagerVibrator::Instance().VibratorStart(eVibratorMode::event_items_collect);
  Vec2 start = Owner().FromScreen(from);
  Object* item = _flights->TakeFor(flightSeconds + trailSeconds, Owner(), start);
  if (!item) return Count();
  Object& seen = item->Part("picture");
  GoalPicture::Show(seen.Part<Image>(), _kind);
  seen.Show();
  seen.place.turn = 0;
  item->place.scale = {0.5f, 0.5f};
  Vec2 goal = picture->Owner().Position();
  Vec2 middle = (start + goal) * 0.5f + Vec2{start.x < goal.x ? flightBow : -flightBow, 0};
  Start(
      Tween::Row(item)
          .Next(Tween::Along(*item, Path::Smooth({start, middle, goal}), flightSeconds).With(Ease::InOutQuad))
          .Beside(Tween::Turn(seen, 360, flightSeconds))
          .Call([this, flown = Ref<Object>(seen)] {
            flown->Hide();
            Arrive();
          }));
  Start(Tween::Row(item).Next(Tween::Scale(*item, 1.4f, 0.4f)).Next(Tween::Scale(*item, 0.9f, 0.3f)));
}

void GoalCounter::Arrive() {
  _landings->TakeFor(landingSeconds, Owner(), picture->Owner().Position());
  Count();
}

void GoalCounter::Count() {
  ManagerAudio::PlaySound("sound_dc_tavrin_collect");
  bool wasLast = _left == 1;
  _left = std::max(0, _left - 1);
  number->Say(std::to_string(_left));
  if (_left > 0 || wasLast) Owner().Part<Animator>().Play("land");
  if (wasLast) ShowFilled();
}

void GoalCounter::ShowFilled() {
  Start(Tween::Row(&Owner())
            .Wait(checkAfter)
            .Call([this] { Owner().Part<Animator>().Play("filled"); })
            .Wait(filledAfter - checkAfter)
            .Call([this] { _isFilled = true; }));
}

}  // namespace game
