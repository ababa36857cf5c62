/*
 * Carries the tuning numbers for the rising rows, without any logic. One large struct holds them
 * side by side, and only the runs of helping rows have a type of their own, kept as a list. Many
 * settings come in pairs, one for die and one for notdie, and a change to one half leaves the
 * other as it was.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// Several helping rows one after another, for a stretch of the score.
struct ContinuousFitStrategy {
  std::vector<float> continuous_fit_ratio;
  std::vector<int> current_score_step;
  std::vector<int> fit_num_range;
  Fields(continuous_fit_ratio, current_score_step, fit_num_range)
};

// How hard the rising rows are: their gaps and block lengths by steps and score, the helping rows, and how
// much room the stack is left.
struct DifficultyStrategyConfig {
  bool mode_switch = false;
  std::vector<std::vector<int>> blank_number_distribution;
  int length_by_step = 100;
  // The four sizes are separate members, not one nested list, so a further size needs a new member
  // and a new entry in Fields.
  std::vector<float> size_1;
  std::vector<float> size_2;
  std::vector<float> size_3;
  std::vector<float> size_4;
  std::vector<int> block_size_distribution_step_num_list;
  std::vector<int> cycle;
  int cycle_step_length = 30;
  float block_size_distribution_score_scale_ratio = 1;
  std::vector<float> size_flex_ratio;
  std::vector<float> large_block_random_ratio;
  std::vector<float> fit_ratio_decline_speed_die;
  // The spellings minimun and maxinum are data names too, because Fields lists these members
  // without As. The default here is 0.1, twice the 0.05 of the notdie side.
  float minimun_fit_ratio_die = 0.1f;
  // Optional, so a missing list can be told from an empty one. Test it before reading.
  std::optional<std::vector<float>> minimun_fit_ratio_die_separate;
  std::vector<float> fit_ratio_decline_speed_notdie;
  float minimun_fit_ratio_notdie = 0.05f;
  std::optional<std::vector<float>> minimun_fit_ratio_notdie_separate;
  int score_step_length = 10000;
  std::string method_type = "exp";
  int fit_row = 1;
  // A count of rows cannot be negative, so -1 stands apart from real values, while fit_row starts
  // at 1.
  int fit_row_die = -1;
  int fit_row_notdie = -1;
  float scale_ratio_die = 1;
  float scale_ratio_notdie = 1;
  std::vector<ContinuousFitStrategy> ContinuousFitStrategies;
  std::vector<int> auto_fill_height_strategy_score_list;
  std::vector<int> maxinum_remain_height;
  float auto_fill_height_strategy_score_scale_ratio = 1;
  int case_id = 1;
  // A new member must be listed here as well, or the data cannot set it and it keeps its default.
  Fields(mode_switch, blank_number_distribution, length_by_step, size_1, size_2, size_3, size_4,
         block_size_distribution_step_num_list, cycle, cycle_step_length,
         block_size_distribution_score_scale_ratio, size_flex_ratio, large_block_random_ratio,
         fit_ratio_decline_speed_die, minimun_fit_ratio_die, minimun_fit_ratio_die_separate,
         fit_ratio_decline_speed_notdie, minimun_fit_ratio_notdie, minimun_fit_ratio_notdie_separate,
         score_step_length, method_type, fit_row, fit_row_die, fit_row_notdie, scale_ratio_die,
         scale_ratio_notdie, ContinuousFitStrategies, auto_fill_height_strategy_score_list,
         maxinum_remain_height, auto_fill_height_strategy_score_scale_ratio, case_id)
};

}  // namespace game
