#include "input/Press.h"

#include <algorithm>
#include <vector>

#include "base/Clock.h"
#include "base/Failure.h"
#include "canvas/Graphic.h"
#include "canvas/Stage.h"
#include "scene/World.h"

namespace engine {

namespace {

struct Hold {
  int finger;
  Ref<Object> by;
};
std::vector<Hold> holds;

// An object may be a button and wait for a long press besides: each is told, whatever the others do.
template <class Call>
void Tell(const Object& object, Call call) {
  std::vector<Ref<Pressable>> all;
  for (auto& component : object.Components())
    if (auto pressable = dynamic_cast<Pressable*>(component.get())) all.emplace_back(pressable);
  for (auto& pressable : all)
    if (pressable) Guarded([&] { call(*pressable); });
}

// A list above the pressed button may take the finger over.
Object* WhoTakesOver(const Object& from, const Finger& finger) {
  for (Object* above = from.Parent(); above; above = above->Parent())
    if (auto other = above->Get<Pressable>(); other && other->TakesOver(finger)) return above;
  return nullptr;
}

void Follow(Hold& hold, const Finger& finger) {
  auto cancelled = [&](Pressable& pressable) { pressable.Cancelled(finger); };
  auto pressed = [&](Pressable& pressable) { pressable.Pressed(finger); };
  switch (finger.phase) {
    case Finger::Phase::Down:
      return Tell(*hold.by, pressed);
    case Finger::Phase::Rests:
      return;
    case Finger::Phase::Moves:
      if (Object* other = WhoTakesOver(*hold.by, finger)) {
        Tell(*hold.by, cancelled);
        hold.by = other;
        Tell(*hold.by, pressed);
      }
      if (hold.by) Tell(*hold.by, [&](Pressable& pressable) { pressable.Dragged(finger); });
      return;
    case Finger::Phase::Up: {
      bool onIt = Presses::At(finger.at) == hold.by.Get();
      return Tell(*hold.by, [&](Pressable& pressable) { pressable.Released(finger, onIt); });
    }
    case Finger::Phase::Cancelled:
      return Tell(*hold.by, cancelled);
  }
}

void HandOutFingers(double) {
  // Before any of them does something: what one opens isn't yet there for another that comes down meanwhile.
  for (const Finger& finger : Touches::Now())
    if (finger.phase == Finger::Phase::Down) holds.push_back({finger.number, Presses::At(finger.at)});
  for (const Finger& finger : Touches::Now()) {
    for (size_t i = 0; i < holds.size(); ++i) {
      if (holds[i].finger != finger.number) continue;
      Hold hold = holds[i];
      if (hold.by) Follow(hold, finger);
      if (i < holds.size()) holds[i] = hold;
    }
  }
  std::erase_if(holds, [](const Hold& hold) {
    auto finger = std::ranges::find(Touches::Now(), hold.finger, &Finger::number);
    return finger == Touches::Now().end() || finger->phase == Finger::Phase::Up ||
           finger->phase == Finger::Phase::Cancelled;
  });
}

}  // namespace

Pressable::Pressable() {
  World::Attend(World::Moment::Fingers, &HandOutFingers);
  World::Attend(World::Moment::Reset, [](double) { holds.clear(); });
}

void Pressable::Shown() { _shownAt = Clock::Unscaled(); }

Object* Presses::At(Vec2 point) {
  auto hits = Stage::Hits(point);
  auto pressable = hits.empty() ? nullptr : hits.front()->Owner().GetAbove<Pressable>();
  return pressable ? &pressable->Owner() : nullptr;
}

}  // namespace engine
