/*
 * Waits a frame, then judges by the phone's network status and airplane mode, without sending any
 * request itself.
 */
#include "services/phone/InternetConnection.h"

#include "base/Clock.h"
#include "host/PlatformBridge.h"

namespace game {

engine::Task<bool> CheckInternetConnection() {
  co_await engine::NextFrame();
  std::string network = PlatformBridge::networkStatus();
  co_return !PlatformBridge::IsAirPlaneModeOn() && !network.empty() && network != "none";
}

}  // namespace game
