#include "state/LogHelper.h"

#include "app/Resets.h"
#include "scene/Object.h"
#include "state/neighbours/HostFacts.h"

auto fmt::formatter<engine::Object>::format(const engine::Object& object, fmt::format_context& context) const
    -> decltype(context.out()) {
  return fmt::formatter<std::string>::format(object.Path(), context);
}

namespace game {

void LogHelper::Init() {
  DebugLog::Switch(HostFacts::Get().IsDebugBuild());
  Resets::Add([] { DebugLog::Switch(true); });
}

}  // namespace game
