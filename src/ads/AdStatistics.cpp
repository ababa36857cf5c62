#include "ads/AdStatistics.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/Tools.h"
#include "base/Random.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/store/DayCounter.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr std::string_view lifetimeKeys = "LT", todayKeys = "Daily", revenueKey = "LTTotalReveue";
constexpr std::array<std::string_view, 3> formats = {"banner", "rewarded", "fullscreen"};

DayCounter Day() { return {"ad_info_time", DayCounter::millis}; }
std::string Key(std::string_view span, std::string_view what, size_t format) {
  return fmt::format("{}Adtype{}{}", span, what, formats.at(format));
}

}  // namespace

size_t AdStatistics::PlaceOf(AdKind format) {
  return format == AdKind::banner ? 0 : format == AdKind::rewardedvideo ? 1 : 2;
}

void AdStatistics::Figures::Add(double ecpm) {
  count = CountOn(count);
  sum += ecpm;
  highest = std::max(highest, ecpm);
}

AdStatistics::Figures AdStatistics::Load(std::string_view span, size_t format) {
  return {.count = ManagerLocalData::GetIntData(Key(span, "Count", format)),
          .sum = ManagerLocalData::GetFloatData(Key(span, "EcpmSum", format), 0),
          .highest = ManagerLocalData::GetFloatData(Key(span, "HighestEcpm", format), 0)};
}

void AdStatistics::Store(std::string_view span, size_t format, const Figures& figures) {
  ManagerLocalData::SetInt(Key(span, "Count", format), figures.count);
  ManagerLocalData::SetFloatData(Key(span, "EcpmSum", format), static_cast<float>(figures.sum));
  ManagerLocalData::SetFloatData(Key(span, "HighestEcpm", format), static_cast<float>(figures.highest));
}

AdStatistics::AdStatistics() : _revenue(ManagerLocalData::GetFloatData(revenueKey, 0)) {
  for (size_t i = 0; i < formats.size(); ++i) {
    _lifetime[i] = Load(lifetimeKeys, i);
    _today[i] = Load(todayKeys, i);
  }
  if (Day().Today() == 0) BeginDay();
}

// All formats begin anew, also those that the player won't see today.
void AdStatistics::BeginDay() {
  _today = {};
  for (size_t i = 0; i < formats.size(); ++i) Store(todayKeys, i, {});
  Day().Add();
}

void AdStatistics::Record(AdKind format, double ecpm) {
  size_t place = PlaceOf(format);
  if (Day().Today() == 0) BeginDay();
  _lifetime[place].Add(ecpm);
  _today[place].Add(ecpm);
  _revenue += ecpm / 1000;
  Store(lifetimeKeys, place, _lifetime[place]);
  Store(todayKeys, place, _today[place]);
  ManagerLocalData::SetFloatData(revenueKey, static_cast<float>(_revenue));
  ManagerLocalData::SaveData();
}

void AdStatistics::TestCase() {
  constexpr double dearest = 1000;
  Record(AdKind::interstitial, engine::Random::OfBeauty().Real(0, dearest));
  if (LogHelper::WouldLog()) LogHelper::Log(Report(AdKind::interstitial).Text());
}

engine::Json AdStatistics::Report(AdKind format) const {
  const Figures &lifetime = Lifetime(format), &today = Today(format);
  return engine::Json::Object({{"LTAdtypeCount", lifetime.count},
                               {"LTAdtypeAverageEcpm", Tools::ToString(lifetime.Average())},
                               {"LTAdtypeHighestEcpm", Tools::ToString(lifetime.highest)},
                               {"LTTotalReveue", Tools::ToString(_revenue)},
                               {"DailyAdtypeCount", today.count},
                               {"DailyAdtypeAverageEcpm", Tools::ToString(today.Average())},
                               {"DailyAdtypeHighestEcpm", Tools::ToString(today.highest)}});
}

}  // namespace game
