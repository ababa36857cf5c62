#pragma once
#include <vector>

#include "base/Event.h"
#include "input/Mouse.h"
#include "input/TouchFinger.h"
#include "input/Touches.h"

namespace OVF {

// Turns the fingers on the screen into events that the game can follow: down, move, up, and whether a press
// was a tap or a swipe.
//
//   TouchManager::OnTouchDown.Add({this, &InputModel::OnTouchDown});
//
// The board drives it once a frame.
template <class Side>
class TouchManagerOf {
 public:
  using TouchFinger = TouchFingerOf<Side>;
  template <class... Args>
  class TouchEvent : public engine::Event<Args...> {
   public:
    void Add(engine::Action<Args...> listener) {
      RunByItself();
      engine::Event<Args...>::Add(std::move(listener));
    }
  };
  using FingerEvent = TouchEvent<TouchFinger&>;
  static inline FingerEvent OnTouchDown, OnTouchMove, OnTouchUp, OnTouchTap, OnTouchSwipe;
  static inline TouchEvent<> OnIdle;  // nobody touched anything for a while; again and again

  static inline float TapThreshold = 0.5f;  // seconds: a longer press is neither tap nor swipe
  static inline float SwipeThreshold = 50;  // scaled pixels from which a short press is a swipe
  static inline int ReferenceDpi = 200;     // of the screen on which a scaled pixel is a pixel
  static inline unsigned GUILayers = 0;     // layers that can be touched, one bit each; 0: all but the last

  static void InputManagerLoop();

  // While there were more Disables than Enables nothing is read and nothing is told.
  static void Enable();
  static void Disable();

  static float IdleTimeout() { return _idleTimeout; }
  static void SetIdleTimeout(float seconds);  // 1 at least
  static void ResetIdleTimer();
  static void DontUpdateIdleTimer() { _updateIdleTimer = false; }  // this frame's touches don't count

  static float ScalingFactor();  // the same movement of a hand is the same number on every screen
  static const std::vector<TouchFinger>& Fingers() { return _fingers; }
  static bool AnyMouseButtonSet() { return !engine::Mouse::buttons.empty(); }

  // What can be touched at this point, the topmost first.
  static std::vector<engine::Graphic*> HitUI(Vec2 screen, unsigned layers = GUILayers);
  static bool PointOverUI(Vec2 screen) { return !HitUI(screen).empty(); }
  static bool PointOverUIControl(Vec2 screen, const engine::Object& object, bool first);

  static void Reset();

 private:
  class Driver;
  static void RunByItself();
  static void BeginFingers();
  static void ReadInput();
  static void UpdateFinger(const engine::Finger& touch);
  static void EndFingers();
  static void Judge(TouchFinger& finger);
  static void RaiseEvents();
  static void Raise(TouchFinger& finger);
  static void WatchIdleness();

  static inline std::vector<TouchFinger> _fingers;          // in the order in which they came down
  static inline std::vector<TouchFinger> _inactiveFingers;  // remembered for taps in a row
  static inline int _lockCount = 0;
  static inline float _idleTimeout = 5;
  static inline double _lastInputTime = 0;
  static inline bool _updateIdleTimer = true;
};

}  // namespace OVF

namespace game {
using TouchManager = OVF::TouchManagerOf<GameSide>;
}

extern template class OVF::TouchManagerOf<game::GameSide>;
