#pragma once
#include <optional>

#include "app/timers/CountDownTimer.h"
#include "scene/Component.h"

namespace game {

// Counts down a round with a lever and tells everybody in the scene each second ("MiniGameCountDownTick") and
// when the time is up ("MiniGameCountDownFinish"). It stands still while the round does: then it tells the
// same second again and again.
class RoundClock : public engine::Component {
 public:
  void Begin();  // with the seconds in GameGlobals::MiniGameDuration
  int SecondsLeft() const { return _left; }

  void EachFrame(double seconds) override;
  void Hidden() override { _timer.reset(); }

 private:
  std::optional<CountDownTimer> _timer;
  int _left = 0;
};

}  // namespace game
