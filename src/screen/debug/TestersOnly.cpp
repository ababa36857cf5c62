#include "screen/debug/TestersOnly.h"

#include "host/PlatformBridge.h"
#include "scene/Object.h"

namespace game {

void TestersOnly::Created() {
  bool isDebug = PlatformBridge::isDebug();
  for (auto& child : Owner().Children()) child->Show(isDebug);
}

}  // namespace game
