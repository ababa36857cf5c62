#include "analytics/AdNetworks.h"

#include <algorithm>
#include <initializer_list>

#include "base/Strings.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"

namespace game {

using engine::InSmallLetters;

namespace {

bool Holds(std::string_view text, std::string_view part) { return text.find(part) != text.npos; }

}  // namespace

AdNetworks AdNetworks::OfThisGame() {
  engine::Json accounts;
  engine::Json::TryParse(PlatformBridge::getConfigMap("Application.RevenueReport.AdAccounts"), accounts);
  return AdNetworks(engine::FromJson<Accounts>(accounts));
}

bool AdNetworks::IsPartners(std::string_view placement) const {
  return !_accounts.partnerPath.empty() && Holds(placement, _accounts.partnerPath);
}

std::string AdNetworks::Name(std::string_view network, std::string_view placement) const {
  std::string name = FindName(InSmallLetters(network), placement);
  LogHelper::LogFormat("RoasEventInfo Vendor is :{}", name);
  return name;
}

std::string AdNetworks::AdId(std::string_view network, std::string_view placement, std::string_view unit,
                             std::string_view format) const {
  std::string id = FindAdId(InSmallLetters(network), std::string(placement), unit, InSmallLetters(format));
  LogHelper::LogFormat("RoasEventInfo vendorId:{}", id);
  return id;
}

// Both know everything in small letters.
std::string AdNetworks::FindName(std::string_view network, std::string_view placement) const {
  auto isOneOf = [&](std::initializer_list<std::string_view> parts) {
    return std::ranges::any_of(parts, [&](std::string_view part) { return Holds(network, part); });
  };
  // Some phones write a Turkish small i.
  if (isOneOf({"admob"})) return "admob";
  if (isOneOf({"google", "adx"})) return IsPartners(placement) ? "reklamup" : "dfp";
  if (isOneOf({"applovin", "applovın_exchange"})) return "applovin";
  if (isOneOf({"facebook"})) return "facebook";
  if (isOneOf({"unity"})) return "unity";
  if (isOneOf({"verve"})) return "pubnative";
  if (isOneOf({"tiktok"})) return "pangle";
  if (isOneOf({"amazon"})) return "amazon";
  if (isOneOf({"fyber", "dt exchange"})) return "inneractive";
  if (isOneOf({"inmobi", "ınmobi"})) return "inmobi";
  return std::string(network);
}

std::string AdNetworks::FindAdId(std::string_view network, std::string placement, std::string_view unit,
                                 std::string_view format) const {
  if (Holds(network, "applovin")) return std::string(unit);
  if (Holds(network, "unity")) return placement + "_" + _accounts.unityGame;
  if (Holds(network, "verve")) return placement + "_" + PlatformBridge::GetAppBundleID() + "_Tavrinplay_A";
  if (Holds(network, "amazon")) {
    if (Holds(format, "banner")) return _accounts.amazonBanner;
    if (Holds(format, "interstitial")) return _accounts.amazonInterstitial;
    return Holds(format, "reward") ? _accounts.amazonReward : placement;
  }
  if (IsPartners(placement)) {
    LogHelper::LogFormat("RoasEventInfo reklamup old networkPlacement:{}", placement);
    return placement.replace(placement.find(_accounts.partnerPath), _accounts.partnerPath.size(),
                             PlatformBridge::getPackageName(""));
  }
  if (Holds(network, "smaato")) return placement + "_" + _accounts.smaatoPublisher;
  return placement;
}

}  // namespace game
