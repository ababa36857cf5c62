#include "modes/daily/DailyLibrary.h"

#include <algorithm>

#include "board/model/ConfigTableLoader.h"

namespace game {

namespace {
constexpr int yearPlace = 10'000;
}

void DailyLibrary::Load() {
  if (_ids.empty())
    for (auto& day :
         ConfigTableLoader::GetConfigMap<DataChallengeLevelB>("Application.DailyChallenge.dc_level_sequence")
             .data_challenge_level)
      _ids[day.level_date % yearPlace] = day.level_id;
  if (_levels.data_level_config.empty())
    _levels = ConfigTableLoader::GetConfigMap<MapDataConfigB>("Application.DailyChallenge.dc_level_lib");
}

int DailyLibrary::IdOn(int day) const {
  auto id = _ids.find(day % yearPlace);
  return id == _ids.end() ? -1 : id->second;
}

int DailyLibrary::PlaceOf(int id) const {
  auto level = std::ranges::find(_levels.data_level_config, id, &MapDataItemB::level_id);
  return level == _levels.data_level_config.end() ? -1 : level->index;
}

const MapDataItemB* DailyLibrary::At(int place) const {
  auto index = static_cast<size_t>(place);
  return index < _levels.data_level_config.size() ? &_levels.data_level_config[index] : nullptr;
}

}  // namespace game
