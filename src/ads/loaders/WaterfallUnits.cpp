#include "ads/loaders/WaterfallUnits.h"

#include <optional>

#include "app/Lasting.h"
#include "host/topics/VantorManager.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"

namespace game {

namespace {

constexpr std::string_view lastDayKey = "LastOpenLoginDay";

// The upper end is no part of it; -1: there is none.
bool Covers(const std::vector<int>& range, int value) {
  return range.size() == 2 && value >= range[0] && (value < range[1] || range[1] == -1);
}

// Both formats ask, and for both the day is new.
bool IsNewDay(int day) {
  struct Before {
    std::optional<int> day;
  };
  std::optional<int>& before = Lasting<Before>().day;
  if (!before) before = ManagerLocalData::GetIntData(lastDayKey, -2);
  return *before != day;
}

}  // namespace

WaterfallConfig WaterfallUnits::Config(AdKind format) {
  return format == AdKind::rewardedvideo ? VantorManager::GetRewardVideoWaterfallConfig()
                                         : VantorManager::GetInterstitialWaterfallConfig();
}

WaterfallHMLId WaterfallUnits::OfAge(AdKind format) {
  for (const WaterfallId& group : VantorManager::GetWaterfallAdId().waterfall)
    if (Covers(group.age_day, PlayerProfile::LoginDayNum()))
      return format == AdKind::rewardedvideo ? group.reward : group.interstitial;
  return {};
}

WaterfallUnits::First WaterfallUnits::BeginPeriod(AdKind format) {
  WaterfallPreTimes all = VantorManager::GetWaterfallPreTimesConfig().PreTimes;
  for (const WaterfallPreTimesItem& item : format == AdKind::rewardedvideo ? all.Reward : all.Interstitial) {
    if (item.Range == std::vector{0, 0}) return {false, item.Ids};
    if (item.Type == "day") {
      int day = PlayerProfile::LoginDayNum();
      if (!Covers(item.Range, day)) continue;
      bool isNew = IsNewDay(day);
      ManagerLocalData::SetInt(lastDayKey, day);
      return {isNew, item.Ids};
    }
    int starts = item.Type == "session" ? ManagerLocalData::GetIntData("COLD_START_TIMES") - 1 : 0;
    if (Covers(item.Range, starts)) return {true, item.Ids};
  }
  return {};
}

std::string WaterfallUnits::UnitFor(const std::vector<WaterfallPreTimesId>& first, int load) {
  for (const WaterfallPreTimesId& units : first)
    if (Covers(units.Number, load)) return units.H.empty() ? "" : units.H.front();
  return "";
}

}  // namespace game
