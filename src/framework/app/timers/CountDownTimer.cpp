#include "app/timers/CountDownTimer.h"

#include "base/Clock.h"

namespace game {

CountDownTimer::CountDownTimer(int seconds, engine::Action<> onFinish, engine::Action<int> onTick)
    : _state(std::make_shared<State>(std::move(onFinish), std::move(onTick))) {
  CountDown(seconds);
}

void CountDownTimer::CountDown(int seconds) {
  _counting.StopAll();
  _counting.Start(Count(_state, seconds));
}

// A callback may well destroy the timer: what it needs afterwards is its own.
engine::Task<> CountDownTimer::Count(std::shared_ptr<State> state, int seconds) {
  while (seconds > 0 && !state->isCancelled) {
    state->onTick(seconds);
    co_await engine::UnscaledSeconds(1);
    if (!state->isPaused) --seconds;
  }
  if (seconds > 0) co_return;
  state->onTick(seconds);
  if (!state->isCancelled) state->onFinish();
}

void CountDownTimer::Cancel() {
  _state->isCancelled = true;
  _state->onFinish = {};
  _state->onTick = {};
}

}  // namespace game
