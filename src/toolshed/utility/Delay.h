#pragma once
#include "app/timers/RoutineUtil.h"

namespace game {

// An action a little later, for whoever runs it: component.Run(Delay::Run({this, &Hud::Fade}, 2)).
class Delay {
 public:
  static engine::Task<> Run(engine::Action<> action, double seconds) {
    return RoutineUtil::DelayAction(seconds, std::move(action));
  }
};

}  // namespace game
