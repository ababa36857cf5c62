#include "state/LogHelper.h"

#include "state/neighbours/HostFacts.h"

namespace game {

void LogHelper::Init() { _wouldOpenLog = HostFacts::Get().IsDebugBuild(); }

}  // namespace game
