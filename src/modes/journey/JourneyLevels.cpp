#include "modes/journey/JourneyLevels.h"

#include <fmt/format.h>

#include <optional>

#include "assets/Files.h"
#include "base/Log.h"
#include "modes/journey/JourneyRows.h"

namespace game {

std::string JourneyLevels::PathOf(int journey, int version) {
  return version == 0 ? fmt::format("journeys/{}/events_lv_data.json", journey)
                      : fmt::format("journeys/{}/events_lv_data_{}.json", journey, version);
}

bool JourneyLevels::Load(int journey) {
  int version = journeyTuning->version;
  auto file = engine::Files::At(PathOf(journey, version));
  if (!file) file = engine::Files::At(PathOf(journey, 0));
  std::optional<std::string> text = file ? engine::Files::ReadFile(*file) : std::nullopt;
  JourneyMapDataConfig levels;
  if (!text || !engine::FromText(*text, levels)) {
    engine::Log::Error("JourneyId为{}的关卡文件出错", journey);
    return false;
  }
  _levels = std::move(levels);
  return true;
}

const JourneyMapDataItem* JourneyLevels::At(int index) const {
  return index < 0 || index >= Count() ? nullptr : &_levels.journey_level[static_cast<size_t>(index)];
}

}  // namespace game
