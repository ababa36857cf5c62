#pragma once
#include "app/SingletonComponent.h"
#include "base/Action.h"
#include "base/Task.h"

namespace game {

// Actions that are done a little later: by somebody whose end also ends the waiting, or by a helper who
// outlives all scenes.
class RoutineUtil {
 public:
  static engine::Component& Instance();

  static engine::Task<> DelayAction(double seconds, engine::Action<> action);
  // Whatever the time scale.
  static engine::Task<> DelayRealTimeAction(double seconds, engine::Action<> action);

  static void DoDelayAction(double seconds, engine::Action<> action);
  static void DoDelayRealTimeAction(double seconds, engine::Action<> action);
  // The number is for Component::Stop.
  static int DoDelayByContext(engine::Component& context, double seconds, engine::Action<> action);
  static void DoRealDelayByContext(engine::Component* context, double seconds, engine::Action<> action);
};

}  // namespace game
