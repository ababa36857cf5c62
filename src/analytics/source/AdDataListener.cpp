#include "analytics/source/AdDataListener.h"

#include "host/PlatformBridge.h"
#include "state/LogHelper.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {
constexpr std::string_view name = "OVMoPubDataManager";
}  // namespace

void AdDataListener::Created() {
  Owner().Rename(name);
  Owner().KeepAcrossScenes();
}

void AdDataListener::Hear(std::string_view message, const std::string& record) {
  LogHelper::Log(name, message, false);
  LogHelper::LogFormat("{}{}", name, record);
  if (message.starts_with("EmitOVRewardedVideo")) {
    Reports::Get().AdRecord(record, Ads::Get().VideoEntrance());
  } else if (message.starts_with("EmitOVInterstitial")) {
    Reports::Get().AdRecord(record, Ads::Get().AdEntrance());
  } else if (message == "EmitOVBannerShownEvent") {
    if (PlatformBridge::getConfigBoolean("Application.Banner.GEB", false))
      Reports::Get().AdRecord(record, "bottom");
  } else if (message == "EmitOVBannerClickedEvent") {
    LogHelper::LogFormat("{}onOVBannerClicked", name);
    Reports::Get().AdRecord(record, "bottom");
    Ads::Get().BannerClicked(record);
  }
}

}  // namespace game
