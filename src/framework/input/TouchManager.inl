#pragma once
#include <algorithm>
#include <cmath>

#include "base/Clock.h"
#include "base/Failure.h"
#include "canvas/Graphic.h"
#include "canvas/Stage.h"
#include "input/TouchManager.h"
#include "scene/Object.h"

namespace OVF {

using engine::Clock;

template <class Side>
class TouchManagerOf<Side>::Driver : public engine::Component {
 public:
  void EachFrame(double) override { InputManagerLoop(); }
};

// A finger that is down already when the first listener comes isn't news to him.
template <class Side>
void TouchManagerOf<Side>::RunByItself() {
  if constexpr (std::is_same_v<Side, Tasks::FrameworkSide>) {
    engine::Object& home = Tasks::MainThreadTask::UtilityObject();
    if (home.Get<Driver>()) return;
    home.Add<Driver>();
    InputManagerLoop();
  }
}

template <class Side>
void TouchManagerOf<Side>::InputManagerLoop() {
  if (_lockCount > 0) return;
  _updateIdleTimer = true;
  BeginFingers();
  ReadInput();
  EndFingers();
  RaiseEvents();
  WatchIdleness();
}

template <class Side>
void TouchManagerOf<Side>::BeginFingers() {
  auto passed = static_cast<float>(Clock::UnscaledStep());
  for (TouchFinger& finger : _inactiveFingers) finger.duration += passed;
  for (size_t i = 0; i < _fingers.size();) {
    TouchFinger& finger = _fingers[i];
    if (finger.Up()) {
      finger.duration = 0;
      _inactiveFingers.push_back(finger);
      _fingers.erase(_fingers.begin() + static_cast<ptrdiff_t>(i));
      continue;
    }
    finger.lastDown = finger.down;
    finger.down = false;
    finger.lastScreenPosition = finger.screenPosition;
    ++i;
  }
}

template <class Side>
void TouchManagerOf<Side>::ReadInput() {
  for (const engine::Finger& finger : engine::Touches::Now()) UpdateFinger(finger);
}

// Where a finger leaves the screen still counts as its way: a quick slide must not fall short.
template <class Side>
void TouchManagerOf<Side>::UpdateFinger(const engine::Finger& touch) {
  using Phase = engine::Finger::Phase;
  bool down = touch.phase != Phase::Up && touch.phase != Phase::Cancelled;
  auto found = std::ranges::find(_fingers, touch.number, &TouchFinger::index);
  if (found == _fingers.end()) {
    if (!down) return;
    TouchFinger finger;
    auto known = std::ranges::find(_inactiveFingers, touch.number, &TouchFinger::index);
    if (known != _inactiveFingers.end()) {
      if (known->duration <= TapThreshold) finger.tapCount = known->tapCount;
      _inactiveFingers.erase(known);
    }
    finger.index = touch.number;
    finger.startScreenPosition = finger.lastScreenPosition = touch.at;
    finger.startFromUI = PointOverUI(touch.at);
    _fingers.push_back(finger);
    found = std::prev(_fingers.end());
  }
  found->down = down;
  found->cancelled = touch.phase == Phase::Cancelled;
  found->screenPosition = touch.at;
}

template <class Side>
void TouchManagerOf<Side>::EndFingers() {
  for (TouchFinger& finger : _fingers) {
    if (finger.Up()) Judge(finger);
    if (finger.down && finger.lastDown) finger.duration += static_cast<float>(Clock::UnscaledStep());
  }
}

template <class Side>
void TouchManagerOf<Side>::Judge(TouchFinger& finger) {
  bool isShort = !finger.cancelled && finger.duration <= TapThreshold;
  bool isNear = finger.StartDelta().Length() * ScalingFactor() < SwipeThreshold;
  finger.tap = isShort && isNear;
  finger.swipe = isShort && !isNear;
  finger.tapCount = finger.tap ? finger.tapCount + 1 : 0;
}

template <class Side>
void TouchManagerOf<Side>::RaiseEvents() {
  for (size_t i = 0, count = _fingers.size(); i < count && i < _fingers.size(); ++i)
    engine::Guarded([&] { Raise(_fingers[i]); });
}

template <class Side>
void TouchManagerOf<Side>::Raise(TouchFinger& finger) {
  constexpr float sameSpot = 1e-5f;
  if (finger.Down()) {
    finger.touchable = nullptr;
    auto hits =
        TouchableOf<Side>::AnyEnabled() ? HitUI(finger.screenPosition) : std::vector<engine::Graphic*>();
    if (!hits.empty()) finger.touchable = hits.front()->Owner().template Get<TouchableOf<Side>>();
    OnTouchDown(finger);
  }
  if (finger.ScreenDelta().Length() >= sameSpot) OnTouchMove(finger);
  if (finger.Up()) OnTouchUp(finger);
  if (finger.tap) OnTouchTap(finger);
  if (finger.swipe) OnTouchSwipe(finger);
}

template <class Side>
void TouchManagerOf<Side>::WatchIdleness() {
  if (!_fingers.empty() && _updateIdleTimer) return ResetIdleTimer();
  if (Clock::Game() - _lastInputTime <= _idleTimeout) return;
  ResetIdleTimer();
  OnIdle();
}

template <class Side>
void TouchManagerOf<Side>::Enable() {
  if (--_lockCount <= 0) ResetIdleTimer();
}

template <class Side>
void TouchManagerOf<Side>::Disable() {
  ++_lockCount;
}

template <class Side>
void TouchManagerOf<Side>::SetIdleTimeout(float seconds) {
  _idleTimeout = std::max(seconds, 1.f);
}
template <class Side>
void TouchManagerOf<Side>::ResetIdleTimer() {
  _lastInputTime = Clock::Game();
}

template <class Side>
float TouchManagerOf<Side>::ScalingFactor() {
  float density = engine::Stage::Density();
  return density > 0 ? std::sqrt(static_cast<float>(ReferenceDpi) / density) : 1;
}

template <class Side>
std::vector<engine::Graphic*> TouchManagerOf<Side>::HitUI(Vec2 screen, unsigned layers) {
  constexpr unsigned allLayersButTheLast = 0x7fffffff;
  if (layers == 0) layers = allLayersButTheLast;
  auto hits = engine::Stage::Hits(screen);
  std::erase_if(hits, [&](engine::Graphic* hit) { return (layers >> hit->Owner().layer & 1) == 0; });
  return hits;
}

template <class Side>
bool TouchManagerOf<Side>::PointOverUIControl(Vec2 screen, const engine::Object& object, bool first) {
  auto hits = HitUI(screen);
  if (first && hits.size() > 1) hits.resize(1);
  return std::ranges::any_of(hits, [&](engine::Graphic* hit) { return &hit->Owner() == &object; });
}

template <class Side>
void TouchManagerOf<Side>::Reset() {
  for (FingerEvent* event : {&OnTouchDown, &OnTouchMove, &OnTouchUp, &OnTouchTap, &OnTouchSwipe})
    event->Clear();
  OnIdle.Clear();
  TouchableOf<Side>::Reset();
  TapThreshold = 0.5f;
  SwipeThreshold = 50;
  ReferenceDpi = 200;
  GUILayers = 0;
  _fingers.clear();
  _inactiveFingers.clear();
  _lockCount = 0;
  _idleTimeout = 5;
  _lastInputTime = 0;
}

}  // namespace OVF
