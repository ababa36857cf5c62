#pragma once
#include <vector>

#include "base/Fields.h"

namespace game {

// Which block lengths freeze, and how readily frozen neighbours join.
struct ice_block_size_ratio {
  std::vector<float> ice_size_ratio;
  float ice_block_join_ratio = 0;
  Fields(ice_size_ratio, ice_block_join_ratio)
};

// Where and how thick the ice forms, by score.
struct IceBlockStrategyConfig {
  bool isNewMode = false;
  std::vector<float> score_list;
  std::vector<float> ice_num_1;
  std::vector<float> ice_num_2;
  std::vector<float> ice_num_3;
  std::vector<int> ice_location;
  std::vector<int> max_ice_number;
  std::vector<int> step_gap;
  std::vector<game::ice_block_size_ratio> ice_block_size_ratio;
  std::vector<int> cycle;
  float first_ice_block_score_ratio = 1;
  float score_list_scale_ratio = 1;
  Fields(isNewMode, score_list, ice_num_1, ice_num_2, ice_num_3, ice_location, max_ice_number, step_gap,
         ice_block_size_ratio, cycle, first_ice_block_score_ratio, score_list_scale_ratio)
};

}  // namespace game
