#include "modes/journey/JourneyCatalogue.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "base/DateTime.h"
#include "base/Failure.h"
#include "base/Log.h"
#include "board/model/ConfigTableLoader.h"

using engine::DateTime;

namespace game {

namespace {

constexpr int hoursAfterLastDay = 4;  // who plays past midnight may finish the level
constexpr int usualScript = 1;

}  // namespace

void JourneyCatalogue::Load() {
  if (std::exchange(_isLoaded, true)) return;
  _journeys = ConfigTableLoader::GetConfigList<std::vector<JourneyEventItemData>>(
      "Application.events.events_info_data");
  _scripts = ConfigTableLoader::GetConfigList<std::vector<JourneyFuuuMappingItem>>(
      "Application.events.events_fuuu_mapping");
}

const JourneyEventItemData* JourneyCatalogue::Find(int journey) const {
  auto found = std::ranges::find(_journeys, journey, &JourneyEventItemData::ID);
  return found == _journeys.end() ? nullptr : &*found;
}

int JourneyCatalogue::IdAfter(int journey, bool hasDates) const {
  if (journey < second) return journey + 1;
  const JourneyEventItemData* next = FindAfter(journey, hasDates);
  return next ? next->ID : journey;
}

// A first day that can't be read might be the next one's, so then none is taken.
const JourneyEventItemData* JourneyCatalogue::FindAfter(int journey, bool hasDates) const {
  try {
    for (const JourneyEventItemData& record : _journeys)
      if (record.ID > journey && (!hasDates || DateTime::Now() < End(record))) return &record;
  } catch (...) {
    engine::Log::Error("{}", engine::FailureText());
  }
  return nullptr;
}

int JourneyCatalogue::ScriptFor(int hardness) const {
  for (const JourneyFuuuMappingItem& item : _scripts) {
    const std::vector<int>& range = item.FuuuTargetRange;
    if (range.size() == 2 && range[0] <= hardness && hardness <= range[1]) return item.Script;
  }
  return usualScript;
}

DateTime JourneyCatalogue::FirstDay(const JourneyEventItemData& journey) {
  if (auto day = DateTime::Parse(std::to_string(journey.StartDate), "yyyyMMdd")) return *day;
  throw std::runtime_error(
      fmt::format("Journey {}: StartDate {} is no day like 20260624", journey.ID, journey.StartDate));
}

DateTime JourneyCatalogue::End(const JourneyEventItemData& journey) {
  return FirstDay(journey).AddDays(journey.OpenDays).AddHours(hoursAfterLastDay);
}

}  // namespace game
