#include "state/LogHelper.h"

#include "app/Resets.h"
#include "state/neighbours/HostFacts.h"

namespace game {

void LogHelper::Init() {
  DebugLog::Switch(HostFacts::Get().IsDebugBuild());
  Resets::Add([] { DebugLog::Switch(true); });
}

}  // namespace game
