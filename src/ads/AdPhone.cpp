#include "ads/AdPhone.h"

#include "canvas/Stage.h"
#include "host/PlatformBridge.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/InstallSource.h"

namespace game {

adevents::Phone::Facts AdPhone::Tell() {
  constexpr float usualDensity = 400;  // of a phone that doesn't know its own
  bool hasSim = PlatformBridge::GetCountrySource() == "sim";
  std::string country = PlatformBridge::GetCountry(), model = PlatformBridge::GetDeviceModel();
  engine::Vec2 screen = engine::Stage::Pixels();
  float density = engine::Stage::Density();
  return {.appVersionName = PlatformBridge::GetAppVersionName(),
          .appBundle = PlatformBridge::GetAppBundleID(),
          .productName = "Tideline",
          .appVersionCode = PlatformBridge::GetAppVersionCode(),
          .simCountry = hasSim ? country : "",
          .localeCountry = country,
          .language = PlatformBridge::GetLocalLanguage(),
          .deviceModel = model,
          .buildModel = model,
          .brand = PlatformBridge::GetDeviceBrand(),
          .osVersion = PlatformBridge::GetOsVersion(),
          .screenWidth = screen.x,
          .screenHeight = screen.y,
          .dotsPerInch = density > 0 ? density : usualDensity};
}

adevents::Phone::Id AdPhone::AdvertisingId() { return {.value = PlatformBridge::GetGAID()}; }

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
