#include "controls/Scroll.h"

#include <algorithm>

#include "base/Clock.h"
#include "canvas/Graphic.h"
#include "scene/Object.h"

namespace engine {

namespace {

constexpr float slip = 12;  // canvas units that a finger may shake on a button before the list takes it over
constexpr float slowing = 4;      // how soon a thrown list comes to rest, per second
constexpr float pulledBack = 14;  // how strongly the end of the list returns to its edge, per second

Vec2 Within(Vec2 position, Vec2 farthest) {
  return {std::clamp(position.x, 0.f, farthest.x), std::clamp(position.y, 0.f, farthest.y)};
}

}  // namespace

Vec2 Scroll::Farthest() const {
  if (!content) return {};
  Vec2 room = content->Size() * content->place.scale - Owner().Size();
  return {std::max(room.x, 0.f), std::max(room.y, 0.f)};
}

// The content begins at the upper left corner.
Vec2 Scroll::Position() const {
  if (!content) return {};
  Box window = Owner().Rect();
  Box box = content->Rect();
  Vec2 scale = content->place.scale, at = content->Position();
  return {window.min.x - (at.x + box.min.x * scale.x), at.y + box.Max().y * scale.y - window.Max().y};
}

void Scroll::ScrollTo(Vec2 position) {
  if (!content) return;
  Vec2 change = OnlyMine(position - Position());
  content->SetPosition(content->Position() + Vec2{-change.x, change.y});
}

void Scroll::ScrollToEnd() { ScrollTo(Farthest()); }

// The finger may also take hold between the things in it.
void Scroll::Created() { Owner().GetOrAdd<Graphic>().catches = true; }

void Scroll::Pressed(const Finger& finger) {
  _finger.reset();
  if (follows) _finger = finger.number;
  _speed = {};
  _last = Owner().FromScreen(finger.at);
  _lastAt = Clock::Unscaled();
}

void Scroll::Dragged(const Finger& finger) {
  if (_finger != finger.number) return;
  Vec2 at = Owner().FromScreen(finger.at);
  Vec2 pull{_last.x - at.x, at.y - _last.y};
  bool beyond = Position() + pull != Within(Position() + pull, Farthest());
  ScrollTo(Position() + pull * (beyond ? 0.5f : 1));  // beyond the edge it follows only half way
  if (double passed = Clock::Unscaled() - _lastAt; passed > 0)
    _speed = Mix(_speed, pull / static_cast<float>(passed), 0.5f);
  _last = at;
  _lastAt = Clock::Unscaled();
}

void Scroll::Released(const Finger& finger, bool) {
  if (_finger != finger.number) return;
  _finger.reset();
  constexpr double held = 0.1;  // a finger that rested before it left throws nothing
  if (Clock::Unscaled() - _lastAt > held) _speed = {};
}

void Scroll::Cancelled(const Finger& finger) {
  if (_finger != finger.number) return;
  _finger.reset();
  _speed = {};
}

bool Scroll::TakesOver(const Finger& finger) {
  if (!follows) return false;
  Vec2 way = OnlyMine(Owner().FromScreen(finger.at) - Owner().FromScreen(finger.start));
  return way.Length() > slip;
}

void Scroll::EachFrame(double) {
  if (_finger || !content) return;
  float seconds = static_cast<float>(Clock::UnscaledStep());
  Vec2 now = Position() + _speed * seconds;
  _speed = _speed * std::exp(-slowing * seconds);
  Vec2 edge = Within(now, Farthest());
  if (edge != now) {
    _speed = {};
    now = Mix(now, edge, 1 - std::exp(-pulledBack * seconds));
    if ((edge - now).Length() < 0.5f) now = edge;
  }
  if (now != Position()) ScrollTo(now);
}

}  // namespace engine
