#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// The levels of the daily challenge ("Application.DailyChallenge.dc_level_lib") and the day of each
// ("Application.DailyChallenge.dc_level_sequence").
struct MapDataItemB {
  int index = 0, level_id = 0;
  std::string win_condition_data, map_data_above, map_data_below;
  Fields(index, level_id, win_condition_data, map_data_above, map_data_below)
};
struct MapDataConfigB {
  std::vector<MapDataItemB> data_level_config;
  Fields(data_level_config)
};

struct DataChallengeItemB {
  int level_date = 0, level_id = 0;
  Fields(level_date, level_id)
};
struct DataChallengeLevelB {
  std::vector<DataChallengeItemB> data_challenge_level;
  Fields(data_challenge_level)
};

}  // namespace game
