#include "ads/PaidAds.h"

#include <algorithm>
#include <string>

#include "ads/AdStatistics.h"
#include "ads/services/AdLog.h"
#include "app/Tools.h"
#include "base/Failure.h"
#include "host/PlatformBridge.h"
#include "state/MiniGameFacts.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Json;

namespace {

std::string NameOf(AdKind format, bool isOurs) {
  if (!isOurs) return "unknown";
  if (format == AdKind::banner) return "OV_Banner_Revenue";
  return format == AdKind::rewardedvideo ? "OV_Reward_Revenue" : "OV_Interstitial_Revenue";
}

// For whoever brought the player.
Json Outline(AdKind format, const AdInfo& ad, bool isOurs, std::string_view entrance) {
  Json outline = Json::Object();
  if (!ad.adUnit.empty()) outline.Set("OV_AdUnitId", ad.adUnit);
  if (!ad.network.empty()) outline.Set("OV_NetworkName", ad.network);
  if (!isOurs) return outline;
  bool isBanner = format == AdKind::banner;
  outline.Set("OV_AdUnitFormat", isBanner                          ? "Banner"
                                 : format == AdKind::rewardedvideo ? "Rewarded Video"
                                                                   : "Fullscreen");
  outline.Set(isBanner ? "request_id" : "entrance", isBanner ? std::string_view(ad.requestId) : entrance);
  return outline;
}

// The phone's own statistics hear of it where the configuration wants that, and of as much as may be told.
void TellPhone(AdKind format, const AdInfo& ad) {
  if (!PlatformBridge::getConfigBoolean("Application.AdConfig.ARO.Switch", false)) return;
  Json formats;
  Json::TryParse(PlatformBridge::getConfigMap("Application.AdConfig.ARO.AdTypeConfig"), formats);
  std::string_view name = format == AdKind::banner          ? "BANNER"
                          : format == AdKind::rewardedvideo ? "REWARD_VIDEO"
                                                            : "INTERSTITIAL";
  if (!formats[name].AsBool()) return;
  double share = PlatformBridge::getConfigFloat("Application.AdConfig.ARO.Discount", 1);
  if (share <= 0) share = 1;
  allAdsLog.Say("ad_impression remote config discount is {} revenue is {}discountRevenue is {}", share,
                ad.revenue, ad.revenue * share);
  double told = Reports::Get().Postback("ad_impression", ad.revenue * share);
  if (told == 0) return;
  std::string facts[]{ad.network, ad.formatLabel, ad.adUnit, Tools::ToString(told)};
  PlatformBridge::LogFirebaseAnalyticsEvent(facts);
}

Json Begin(const AdInfo& ad, bool isOurs, std::string_view entrance) {
  allAdsLog.Say("OnImpressionTrackedEvent {} {}, format {}, placement {}, revenue {} ({})", ad.adUnit,
                ad.network, ad.formatLabel, ad.placement, ad.revenue, ad.revenuePrecision);
  Json values = Json::Object();
  if (isOurs) values.Set("Entrance", entrance);
  PaidAds::AddLevel(values);
  return values;
}

int CurrentLevel() {
  std::string_view section = ModeOfPlay::Current().Section();
  if (section == "event") return 0;
  if (section == "dc") return DailyChallenge::Get().CurLevelId();
  if (section != "minigame") return PlayerProfile::TotalRound() + 1;
  return FactsOf(CurrentMiniGame()).number;
}

}  // namespace

void PaidAds::AddLevel(Json& values) {
  if (int level = CurrentLevel(); level != 0) values.Set("Level", level);
}

std::string_view PaidAds::PlaceOfPlay(std::string_view onJourney) {
  std::string_view section = ModeOfPlay::Current().Section();
  return section == "event" ? onJourney : section == "dc" ? "daily_challenge" : "main_game";
}

void PaidAds::TellEarned(AdKind format, const AdInfo& ad, bool isOurs, std::string_view entrance) {
  std::string name = NameOf(format, isOurs);
  Json values = Begin(ad, isOurs, entrance);
  values.Set("af_revenue", Tools::ToString(ad.revenue));
  AdFacts facts = ad.Facts();
  Reports& reports = Reports::Get();
  reports.TriggerRevenue(name, ad.revenue, Outline(format, ad, isOurs, entrance));
  reports.AdInfoEvent(name, &facts, values);
  engine::Guarded([&] { TellPhone(format, ad); },
                  []() -> std::string { return "LogFirebaseAnalyticsEvent error"; });
}

void PaidAds::TellStanding(AdKind format, const AdInfo& ad, bool isOurs, std::string_view entrance) {
  double revenue = std::max(0.0, ad.revenue);  // below 0: the network doesn't know
  PlayerProfile::AddAdRevenue(static_cast<float>(revenue));
  AdStatistics::Instance().Record(format, revenue * 1000);
  Json values = Begin(ad, isOurs, entrance);
  Json standing = AdStatistics::Instance().Report(format);
  for (const auto& [name, value] : standing.All()) values.Set(name, value);
  AdFacts facts = ad.Facts();
  Reports::Get().AdInfoEvent(isOurs ? NameOf(format, true) + "_Para" : "unknown", &facts, values);
}

}  // namespace game
