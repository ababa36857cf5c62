#include "analytics/AdNetworks.h"

#include <algorithm>
#include <initializer_list>

#include "base/Strings.h"
#include "host/PlatformBridge.h"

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

std::string AdNetworks::Name(std::string_view networkName, std::string_view placement) const {
  std::string network = InSmallLetters(networkName);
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
  return network;
}

std::string AdNetworks::AdId(std::string_view networkName, std::string_view placementName,
                             std::string_view unit, std::string_view formatName) const {
  std::string network = InSmallLetters(networkName), format = InSmallLetters(formatName);
  std::string placement(placementName);
  if (Holds(network, "applovin")) return std::string(unit);
  if (Holds(network, "unity")) return placement + "_" + _accounts.unityGame;
  if (Holds(network, "verve")) return placement + "_" + PlatformBridge::GetAppBundleID() + "_Tavrinplay_A";
  if (Holds(network, "amazon")) {
    if (Holds(format, "banner")) return _accounts.amazonBanner;
    if (Holds(format, "interstitial")) return _accounts.amazonInterstitial;
    return Holds(format, "reward") ? _accounts.amazonReward : placement;
  }
  if (IsPartners(placement))
    return placement.replace(placement.find(_accounts.partnerPath), _accounts.partnerPath.size(),
                             PlatformBridge::getPackageName(""));
  if (Holds(network, "smaato")) return placement + "_" + _accounts.smaatoPublisher;
  return placement;
}

}  // namespace game
