#include "analytics/steps/Returns.h"

#include <fmt/format.h>

#include <string>
#include <string_view>

#include "analytics/source/Trackers.h"
#include "app/Tools.h"
#include "base/DateTime.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

constexpr std::string_view firstOpenKey = "FirstOpenDay", isNotedKey = "IsFirstOpenDaySet";
constexpr int64_t hour = 3'600'000, day = 24 * hour;

int64_t Now() { return engine::DateTime::Now().Stamp(); }
int64_t FirstOpen(int64_t otherwise) {
  return Tools::CastValueLong(engine::Json(ManagerLocalData::GetStringData(firstOpenKey)), otherwise);
}

void Tell(std::string_view step, std::string_view isToldKey) {
  if (ManagerLocalData::GetIntData(isToldKey) == 1) return;
  Reports::Get().TriggerEvent(step);
  ManagerLocalData::SetInt(isToldKey, 1);
  ManagerLocalData::SaveData();
}

}  // namespace

void Returns::NoteFirstOpen() {
  if (ManagerLocalData::GetIntData(isNotedKey) != 0) return;
  ManagerLocalData::SetStringData(firstOpenKey, fmt::to_string(Now()));
  ManagerLocalData::SetInt(isNotedKey, 1);
  ManagerLocalData::SaveData();
}

int64_t Returns::MillisSinceFirstOpen() {
  int64_t now = Now();
  return now - FirstOpen(now);
}

// A day counts twice: by the hours since the first time, and by midnights.
void Returns::Check() {
  if (!Trackers::Instance().HasAppsFlyer()) return;
  int64_t now = Now(), first = FirstOpen(now), past = now - first;
  if (past >= 25 * hour && past < 48 * hour) Tell("day1_retention_24h", "IsDay1Retention24hSet");
  if (past >= 73 * hour && past < 96 * hour) Tell("day3_retention_72h", "IsDay3Retention72hSet");
  int64_t midnights = now / day - first / day;
  if (midnights == 1) Tell("day1_retention", "IsDay1RetentionSet");
  if (midnights == 3) Tell("day3_retention", "IsDay3RetentionSet");
}

}  // namespace game
