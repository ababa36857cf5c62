/*
 * Counts down delayed actions in a component on the main thread's helper object. Each frame first
 * collects the tokens whose time is up and then calls their actions, so the map isn't being walked
 * while an action changes it.
 */
#include "utility/CustomUpdate.h"

#include <vector>

#include "base/Clock.h"
#include "base/Failure.h"
#include "tasks/MainThreadTask.h"

namespace game::Utility {

namespace {
CustomUpdate& Instance() { return MainThreadTask::UtilityObject().GetOrAdd<CustomUpdate>(); }
}  // namespace

uint64_t CustomUpdate::Add(double delay, engine::Action<> action) {
  CustomUpdate& instance = Instance();
  instance._infos[++instance._uid] = {delay, std::move(action)};
  return instance._uid;
}

void CustomUpdate::Remove(uint64_t token) { Instance()._infos.erase(token); }

// One action may take back another that is due in the same frame.
void CustomUpdate::EachFrame(double seconds) {
  std::vector<uint64_t> due;
  for (auto& [token, info] : _infos)
    if ((info.left -= seconds) <= engine::Clock::sameMoment) due.push_back(token);
  for (uint64_t token : due) {
    // Out of the map before the call, so it runs once even if it throws. The node is empty when an
    // earlier action removed this token.
    auto info = _infos.extract(token);
    if (!info) continue;
    engine::Guarded(info.mapped().action);
  }
}

}  // namespace game::Utility
