#include "input/Touches.h"

#include <algorithm>
#include <vector>

#include "base/Clock.h"

namespace engine {

namespace {

struct Event {
  int64_t id;
  Finger::Phase phase;
  Vec2 at;
};
struct State {
  std::vector<Event> waiting;
  std::vector<Finger> fingers;
  std::vector<int64_t> ids;  // of the fingers, in the same order
};
State& The() {
  static State state;
  return state;
}

int SmallestFreeNumber(const std::vector<Finger>& fingers) {
  int number = 0;
  while (std::ranges::find(fingers, number, &Finger::number) != fingers.end()) ++number;
  return number;
}

void Push(int64_t id, Finger::Phase phase, Vec2 at) { The().waiting.push_back({id, phase, at}); }

bool IsOver(const Finger& finger) {
  return finger.phase == Finger::Phase::Up || finger.phase == Finger::Phase::Cancelled;
}

}  // namespace

std::span<const Finger> Touches::Now() { return The().fingers; }

void Touches::Down(int64_t id, Vec2 at) { Push(id, Finger::Phase::Down, at); }
void Touches::Move(int64_t id, Vec2 at) { Push(id, Finger::Phase::Moves, at); }
void Touches::Up(int64_t id, Vec2 at) { Push(id, Finger::Phase::Up, at); }

void Touches::CancelAll() {
  The().waiting.clear();  // nobody will tell when a finger leaves that is only just coming
  for (int64_t id : The().ids) Push(id, Finger::Phase::Cancelled, {});
}

void Touches::Latch() {
  State& state = The();
  for (size_t i = state.fingers.size(); i-- > 0;) {
    if (IsOver(state.fingers[i])) {
      state.fingers.erase(state.fingers.begin() + static_cast<ptrdiff_t>(i));
      state.ids.erase(state.ids.begin() + static_cast<ptrdiff_t>(i));
    } else {
      state.fingers[i].phase = Finger::Phase::Rests;
    }
  }
  std::vector<int64_t> told;  // fingers whose coming or going belongs to this frame; what follows has to wait
  std::vector<Event> later;
  for (const Event& event : std::exchange(state.waiting, {})) {
    auto place = std::ranges::find(state.ids, event.id) - state.ids.begin();
    bool isKnown = place < static_cast<ptrdiff_t>(state.ids.size());
    bool moves = event.phase == Finger::Phase::Moves;
    if (std::ranges::count(told, event.id)) {
      later.push_back(event);
    } else if (event.phase == Finger::Phase::Down) {
      if (isKnown) continue;
      state.fingers.push_back(
          {SmallestFreeNumber(state.fingers), event.phase, event.at, event.at, Clock::Unscaled()});
      state.ids.push_back(event.id);
      told.push_back(event.id);
    } else if (isKnown) {
      Finger& finger = state.fingers[static_cast<size_t>(place)];
      finger.phase = event.phase;
      if (event.phase != Finger::Phase::Cancelled) finger.at = event.at;
      if (!moves) told.push_back(event.id);
    }
  }
  state.waiting = std::move(later);
}

void Touches::Reset() { The() = State(); }

}  // namespace engine
