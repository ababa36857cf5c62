#include "ads/AdPhone.h"

#include <utility>

#include "base/Clock.h"
#include "canvas/Stage.h"
#include "host/PlatformBridge.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/InstallSource.h"

namespace game {

adevents::Phone::Facts AdPhone::Tell() {
  constexpr float usualDensity = 400;  // of a phone that doesn't know its own
  bool hasSim = PlatformBridge::GetCountrySource() == "sim";
  std::string country = PlatformBridge::GetCountry(), model = PlatformBridge::GetDeviceModel();
  std::string language = PlatformBridge::GetLocalLanguage();
  engine::Vec2 screen = engine::Stage::Pixels();
  float density = engine::Stage::Density();
  return {.appVersionName = PlatformBridge::GetAppVersionName(),
          .appBundle = PlatformBridge::GetAppBundleID(),
          .productName = "Tideline",
          .appVersionCode = PlatformBridge::GetAppVersionCode(),
          .simCountry = hasSim ? country : "",
          .localeCountry = country,
          .language = language == "in" ? "id" : language,  // older phones call Indonesian so
          .deviceModel = model,
          .buildModel = model,
          .brand = PlatformBridge::GetDeviceBrand(),
          .osVersion = PlatformBridge::GetOsVersion(),
          .screenWidth = screen.x,
          .screenHeight = screen.y,
          .dotsPerInch = density > 0 ? density : usualDensity};
}

adevents::Phone::Id AdPhone::AdvertisingId() {
  std::string id = PlatformBridge::GetGAID();
  return {.value = id, .error = id.empty() ? IdError::NotFound : IdError::None};
}
void AdPhone::AskAdvertisingId(std::function<void(const Id&)> answered) {
  _tasks.Start(FindAdvertisingId(std::move(answered)));
}

// After the first start the phone may need a while for it. Some players have none.
engine::Task<> AdPhone::FindAdvertisingId(std::function<void(const Id&)> found) {
  constexpr double pauseSeconds = 7;
  for (int questions = 5; questions > 0; --questions) {
    co_await engine::UnscaledSeconds(pauseSeconds);
    if (Id id = AdvertisingId(); id.error == IdError::None) co_return found(id);
  }
}

// Stored as "id|kind".
adevents::Phone::Id AdPhone::CustomerId() {
  std::string customer = PlayerProfile::CustomerUserIdAndType();
  size_t end = customer.find('|');
  if (end == customer.npos) return {.error = IdError::NotReady};
  return {.value = customer.substr(0, end), .kind = customer.substr(end + 1)};
}

adevents::Phone::InstallOrigin AdPhone::Origin() {
  game::InstallOrigin ad = InstallSource::Get().Origin();
  return {.channel = ad.channel,
          .media = ad.media,
          .campaign = ad.campaignId,
          .adset = ad.adset,
          .creative = ad.adId,
          .account = ad.account,
          .installTime = ad.installTime};
}

std::string AdPhone::AppsFlyerId() { return PlatformBridge::GetAppsFlyerUID(); }

}  // namespace game
