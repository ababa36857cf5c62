#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "base/Action.h"
#include "base/Ref.h"
#include "scene/Component.h"

namespace game {

struct TimerOptions {
  bool isLooped = false;
  bool usesRealTime = false;             // goes on while game time stands still
  engine::Component* owner = nullptr;    // the timer ends with it
  engine::Action<double> onUpdate = {};  // told the elapsed seconds in every frame
};

// Calls somebody back after a while. Timers belong to the scene in which the first of them was set and go
// with it, silently; so do those whose owner is destroyed.
//
//   Timer::Register(2, {this, &Board::Hint}, {.isLooped = true, .owner = this});
class Timer {
 public:
  static std::shared_ptr<Timer> Register(double duration, engine::Action<> onComplete,
                                         TimerOptions options = {});
  static void CancelAllRegisteredTimers();

  // All three do nothing when it is done.
  void Cancel();
  void Pause();
  void Resume();
  // The same for a timer that may never have been set.
  static void Cancel(const std::shared_ptr<Timer>& timer) {
    if (timer) timer->Cancel();
  }
  static void Pause(const std::shared_ptr<Timer>& timer) {
    if (timer) timer->Pause();
  }
  static void Resume(const std::shared_ptr<Timer>& timer) {
    if (timer) timer->Resume();
  }

  double GetTimeElapsed() const;
  double GetTimeRemaining() const { return _duration - GetTimeElapsed(); }
  double GetRatioComplete() const { return GetTimeElapsed() / _duration; }
  double GetRatioRemaining() const { return GetTimeRemaining() / _duration; }

  bool IsCompleted() const { return _isCompleted; }
  bool IsPaused() const { return _elapsedBeforePause.has_value(); }
  bool IsCancelled() const { return _elapsedBeforeCancel.has_value(); }
  bool IsDone() const { return _isCompleted || IsCancelled() || (_hasOwner && !_owner); }
  bool isLooped;

  Timer(double duration, engine::Action<> onComplete, TimerOptions options);

 private:
  class Manager;
  void Update();
  void Complete();
  double Now() const;
  bool IsDue() const;

  double _duration;
  bool _usesRealTime;
  engine::Action<> _onComplete;
  engine::Action<double> _onUpdate;
  engine::Ref<engine::Component> _owner;
  bool _hasOwner;
  bool _isCompleted = false;
  double _startTime, _lastUpdateTime;
  std::optional<double> _elapsedBeforeCancel, _elapsedBeforePause;
};

class TimerExtensions {
 public:
  // A timer that ends with its owner.
  static std::shared_ptr<Timer> AttachTimer(engine::Component& owner, double duration,
                                            engine::Action<> onComplete, TimerOptions options = {}) {
    options.owner = &owner;
    return Timer::Register(duration, std::move(onComplete), std::move(options));
  }

  // Calls somebody `count` times, the first time after `delay` and then every `interval`; below 0 without
  // end. He is told which time it is, and the timer that calls him: none when the first call comes at once.
  using Run = engine::Action<int, Timer*>;
  static std::shared_ptr<Timer> Register(double delay, int count, double interval, Run action,
                                         TimerOptions options = {});
};

}  // namespace game
