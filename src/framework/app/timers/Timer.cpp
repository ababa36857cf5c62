#include "app/timers/Timer.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Failure.h"
#include "scene/World.h"

namespace game {

using engine::Clock;

// Moves the timers of a scene. New ones join in with the next frame.
class Timer::Manager : public engine::Component {
 public:
  static inline engine::Ref<Manager> current;
  std::vector<std::shared_ptr<Timer>> timers, timersToAdd;

  static Manager& Get() {
    if (!current) current = &engine::Object::Make("TimerManager").Add<Manager>();
    return *current;
  }
  void EachFrame(double) override {
    std::ranges::move(std::exchange(timersToAdd, {}), std::back_inserter(timers));
    for (size_t i = 0; i < timers.size(); ++i) {
      auto timer = timers[i];
      timer->Update();
    }
    std::erase_if(timers, [](auto& timer) { return timer->IsDone(); });
  }
};

std::shared_ptr<Timer> Timer::Register(double duration, engine::Action<> onComplete, TimerOptions options) {
  auto timer = std::make_shared<Timer>(duration, std::move(onComplete), std::move(options));
  Manager::Get().timersToAdd.push_back(timer);
  return timer;
}

void Timer::CancelAllRegisteredTimers() {
  if (!Manager::current) return;
  for (auto& timer : Manager::current->timers) timer->Cancel();
  Manager::current->timersToAdd.clear();
}

Timer::Timer(double duration, engine::Action<> onComplete, TimerOptions options)
    : isLooped(options.isLooped),
      _duration(duration),
      _usesRealTime(options.usesRealTime),
      _onComplete(std::move(onComplete)),
      _onUpdate(std::move(options.onUpdate)),
      _owner(options.owner),
      _hasOwner(options.owner != nullptr),
      _startTime(Now()),
      _lastUpdateTime(_startTime) {}

double Timer::Now() const { return _usesRealTime ? Clock::Unscaled() : Clock::Game(); }
bool Timer::IsDue() const { return Now() >= _startTime + _duration - Clock::sameMoment; }

void Timer::Update() {
  if (IsDone()) return;
  double now = Now();
  double passed = now - std::exchange(_lastUpdateTime, now);
  if (IsPaused()) {
    _startTime += passed;
    return;
  }
  engine::Guarded([&] { _onUpdate(GetTimeElapsed()); });
  // Whoever was told may have cancelled it, or destroyed its owner.
  if (!IsDone() && IsDue()) engine::Guarded([&] { Complete(); });
}

// It counts as over whatever its callback does, or it would ring again in every frame.
void Timer::Complete() {
  if (isLooped)
    _startTime = Now();
  else
    _isCompleted = true;
  _onComplete();
}

void Timer::Cancel() {
  if (IsDone()) return;
  _elapsedBeforeCancel = GetTimeElapsed();
  _elapsedBeforePause.reset();
}

void Timer::Pause() {
  if (!IsPaused() && !IsDone()) _elapsedBeforePause = GetTimeElapsed();
}

void Timer::Resume() {
  if (!IsDone()) _elapsedBeforePause.reset();
}

double Timer::GetTimeElapsed() const {
  if (_isCompleted || IsDue()) return _duration;
  if (IsCancelled()) return *_elapsedBeforeCancel;
  if (IsPaused()) return *_elapsedBeforePause;
  return Now() - _startTime;
}

std::shared_ptr<Timer> TimerExtensions::Register(double delay, int count, double interval, Run action,
                                                 TimerOptions options) {
  struct Repetition {
    Run action;
    int count;
    int runs = 0;
    std::weak_ptr<Timer> timer = {};

    bool RunOnce() {
      auto calling = timer.lock();
      action(++runs, calling.get());
      bool goesOn = count < 0 || runs < count;
      if (!goesOn && calling) calling->Cancel();
      return goesOn;
    }
  };
  auto repetition = std::make_shared<Repetition>(std::move(action), count);
  auto repeat = [repetition, interval, options]() mutable {
    options.isLooped = true;
    auto timer = Timer::Register(
        interval, [repetition] { repetition->RunOnce(); }, options);
    repetition->timer = timer;
    return timer;
  };
  if (delay <= 0) return repetition->RunOnce() ? repeat() : nullptr;

  options.isLooped = false;
  auto first = [repetition, repeat]() mutable {
    if (repetition->RunOnce()) repeat();
  };
  auto timer = Timer::Register(delay, first, options);
  repetition->timer = timer;
  return timer;
}

}  // namespace game
