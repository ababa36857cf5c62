#include "analytics/source/AdDataListener.h"

#include "host/PlatformBridge.h"
#include "state/LogHelper.h"
#include "state/neighbours/Ads.h"

namespace game {

void AdDataListener::Created() {
  Owner().Rename("OVMoPubDataManager");
  Owner().KeepAcrossScenes();
}

void AdDataListener::Hear(std::string_view message, const std::string& record) {
  LogHelper::LogFormat("OVMoPubDataManager {} {}", message, record);
  if (message.starts_with("EmitOVRewardedVideo")) {
    PlatformBridge::submitAdData(record, Ads::Get().VideoEntrance());
  } else if (message.starts_with("EmitOVInterstitial")) {
    PlatformBridge::submitAdData(record, Ads::Get().AdEntrance());
  } else if (message == "EmitOVBannerShownEvent") {
    if (PlatformBridge::getConfigBoolean("Application.Banner.GEB", false))
      PlatformBridge::submitAdData(record, "bottom");
  } else if (message == "EmitOVBannerClickedEvent") {
    PlatformBridge::submitAdData(record, "bottom");
    Ads::Get().BannerClicked(record);
  }
}

}  // namespace game
