#include "ads/PaidAds.h"

#include <algorithm>
#include <string>

#include "ads/AdStatistics.h"
#include "app/Tools.h"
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

Json Begin(bool isOurs, std::string_view entrance) {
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
  auto game = MiniGameNamed(MiniGames::Get().CurrentName());
  return game ? static_cast<int>(*game) : 0;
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
  Json values = Begin(isOurs, entrance);
  values.Set("af_revenue", Tools::ToString(ad.revenue));
  AdFacts facts = ad.Facts();
  Reports& reports = Reports::Get();
  reports.TriggerRevenue(name, ad.revenue);
  reports.TriggerRevenueOfVersion(name, ad.revenue);
  reports.AdInfoEvent(name, &facts, values);
}

void PaidAds::TellStanding(AdKind format, const AdInfo& ad, bool isOurs, std::string_view entrance) {
  double revenue = std::max(0.0, ad.revenue);  // below 0: the network doesn't know
  PlayerProfile::AddAdRevenue(static_cast<float>(revenue));
  AdStatistics::Instance().Record(format, revenue * 1000);
  Json values = Begin(isOurs, entrance);
  Json standing = AdStatistics::Instance().Report(format);
  for (const auto& [name, value] : standing.All()) values.Set(name, value);
  AdFacts facts = ad.Facts();
  Reports::Get().AdInfoEvent(isOurs ? NameOf(format, true) + "_Para" : "unknown", &facts, values);
}

}  // namespace game
