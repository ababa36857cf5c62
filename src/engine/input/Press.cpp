#include "input/Press.h"

#include <algorithm>
#include <vector>

#include "canvas/Graphic.h"
#include "canvas/Stage.h"
#include "scene/World.h"

namespace engine {

namespace {

struct Hold {
  int finger;
  Ref<Pressable> by;
};
std::vector<Hold> holds;

Pressable* PressableAt(Vec2 point) {
  auto hits = Stage::Hits(point);
  return hits.empty() ? nullptr : hits.front()->Owner().GetAbove<Pressable>();
}

// A list above the pressed button may take the finger over.
Pressable* WhoTakesOver(Pressable& from, const Finger& finger) {
  for (Object* above = from.Owner().Parent(); above; above = above->Parent())
    if (auto other = above->Get<Pressable>(); other && other->TakesOver(finger)) return other;
  return nullptr;
}

void Tell(Hold& hold, const Finger& finger) {
  switch (finger.phase) {
    case Finger::Phase::Down:
      hold.by->Pressed(finger);
      break;
    case Finger::Phase::Rests:
      break;
    case Finger::Phase::Moves:
      if (Pressable* other = WhoTakesOver(*hold.by, finger)) {
        hold.by->Cancelled(finger);
        hold.by = other;
        hold.by->Pressed(finger);
      }
      hold.by->Dragged(finger);
      break;
    case Finger::Phase::Up:
      hold.by->Released(finger, PressableAt(finger.at) == hold.by.Get());
      break;
    case Finger::Phase::Cancelled:
      hold.by->Cancelled(finger);
      break;
  }
}

}  // namespace

void Presses::Reset() { holds.clear(); }

void Presses::HandOut() {
  for (const Finger& finger : Touches::Now()) {
    if (finger.phase == Finger::Phase::Down) holds.push_back({finger.number, PressableAt(finger.at)});
    for (size_t i = 0; i < holds.size(); ++i) {
      if (holds[i].finger != finger.number) continue;
      Hold hold = holds[i];
      if (hold.by) Tell(hold, finger);
      if (i < holds.size()) holds[i] = hold;
    }
  }
  std::erase_if(holds, [](const Hold& hold) {
    auto finger = std::ranges::find(Touches::Now(), hold.finger, &Finger::number);
    return finger == Touches::Now().end() || finger->phase == Finger::Phase::Up ||
           finger->phase == Finger::Phase::Cancelled;
  });
}

}  // namespace engine
