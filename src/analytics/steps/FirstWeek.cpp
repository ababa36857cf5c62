#include "analytics/steps/FirstWeek.h"

#include <algorithm>
#include <string_view>

#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/player/Milestones.h"

namespace game {

namespace {

constexpr int days = 7;

struct Step {
  int from;
  bool AFData::*isTold;
  std::string_view name;
};
void Tell(AFData& told, const Step& step) {
  if (told.*step.isTold) return;
  told.*step.isTold = true;
  Reports::Get().TriggerEvent(step.name);
}

}  // namespace

void FirstWeek::DayBegan() {
  constexpr Step active[]{{2, &AFData::seven_day_active_2, "7day_active_2"},
                          {4, &AFData::seven_day_active_4, "7day_active_4"},
                          {6, &AFData::seven_day_active_6, "7day_active_6"}};
  constexpr Step withoutPause[]{{3, &AFData::continious_active_3, "continious_active_3"},
                                {5, &AFData::continious_active_5, "continious_active_5"},
                                {7, &AFData::continious_active_7, "continious_active_7"}};
  int day = PlayerProfile::LoginDayNum();
  if (day >= days) return;
  AFData& told = Milestones::OfLife().Get();
  ++told.seven_day_open_app_count;
  for (const Step& step : active)
    if (told.seven_day_open_app_count >= step.from) Tell(told, step);
  if (day >= 0) told.continious_active[static_cast<size_t>(day)] = 1;
  auto firstMissed = std::ranges::find(told.continious_active, 0) - told.continious_active.begin();
  for (const Step& step : withoutPause)
    if (firstMissed >= step.from) Tell(told, step);
  Milestones::OfLife().StoreAlways();  // the first day begins in the guide
}

void FirstWeek::RoundOver(float seconds) {
  constexpr Step lengths[]{{400, &AFData::seven_day_sessiontime_400, "7day_sessiontime_400"},
                           {600, &AFData::seven_day_sessiontime_600, "7day_sessiontime_600"},
                           {800, &AFData::seven_day_sessiontime_800, "7day_sessiontime_800"},
                           {1000, &AFData::seven_day_sessiontime_1000, "7day_sessiontime_1000"},
                           {1200, &AFData::seven_day_sessiontime_1200, "7day_sessiontime_1200"}};
  if (PlayerProfile::LoginDayNum() >= days || seconds < lengths[0].from) return;
  for (const Step& step : lengths)
    if (seconds >= static_cast<float>(step.from)) Tell(Milestones::OfLife().Get(), step);
  Milestones::OfLife().StoreAlways();
}

}  // namespace game
