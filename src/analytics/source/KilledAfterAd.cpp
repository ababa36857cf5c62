#include "analytics/source/KilledAfterAd.h"

#include <map>
#include <string_view>

#include "app/timers/RoutineUtil.h"
#include "base/Failure.h"
#include "base/Fields.h"
#include "host/PlatformBridge.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Json;

namespace {

constexpr std::string_view key = "LikeKillInterstitial";
constexpr int dayCount = 3;

struct AdsOfDay {
  int InterstitialRevenueCount = 0, InterstitialRevenueOnMainThreadCount = 0;
  Fields(InterstitialRevenueCount, InterstitialRevenueOnMainThreadCount)
};
using Days = std::map<int, AdsOfDay>;  // by the player's own days, from 0

Days Load() { return ManagerLocalData::GetTableData<Days>(key).value_or(Days()); }
void Keep(const Days& days) {
  ManagerLocalData::SetTable(key, days);
  ManagerLocalData::SaveData();
}

// Today and the two days before.
Days LatestDays(int today) {
  Days all = Load(), latest;
  for (int day = today; day > today - dayCount && day >= 0; --day) latest[day] = all[day];
  return latest;
}

void AdHeardOf() {
  Days days = Load();
  auto today = days.find(PlayerProfile::LoginDayNum());
  if (today == days.end()) return;
  ++today->second.InterstitialRevenueOnMainThreadCount;
  Keep(days);
}

void Count() {
  int today = PlayerProfile::LoginDayNum();
  if (today < 0) return;
  Days days = LatestDays(today);
  ++days[today].InterstitialRevenueCount;
  Keep(days);
  constexpr double moment = 0.001;  // of the game, which stands still behind the ad
  RoutineUtil::DoDelayAction(moment, &AdHeardOf);
}

}  // namespace

// Whatever goes wrong here, the ad has paid and the others want to hear of it.
void KilledAfterAd::AdPaid() {
  try {
    Count();
  } catch (...) {
    Reports::Get().Event("AddInterstitialRevenueCount", Json::Object({{"error", engine::FailureText()}}));
  }
}

void KilledAfterAd::Report() {
  int today = PlayerProfile::LoginDayNum();
  if (today < 0) return;
  Days days = LatestDays(today);
  Keep(days);
  int paid = 0, heard = 0;
  for (auto& [day, ads] : days) {
    paid += ads.InterstitialRevenueCount;
    heard += ads.InterstitialRevenueOnMainThreadCount;
  }
  if (paid <= heard) return;
  float killed = static_cast<float>(paid - heard) / static_cast<float>(paid);
  PlatformBridge::SetCustomUserPropertyDouble("like_kill_interstitial", killed);
}

}  // namespace game
