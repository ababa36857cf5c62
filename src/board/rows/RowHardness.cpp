#include "board/rows/RowHardness.h"

namespace game {

RowHardness RowHardness::Read(const Topic& topic) {
  RowHardness plan{.isOn = topic.Text("mode/mode", "old_files_config") != "old_files_config",
                   .group = topic.CaseId(),
                   .atTop = {.rest = 0.1f},
                   .below = {.rest = 0.05f}};

  Topic blocks = topic / "base_block_create_strategy";
  blocks.Read("blank_number_distribution/length_by_step", plan.slidesPerGapList);
  blocks.Read("block_size_distribution/cycle_step_length", plan.slidesPerTurn);
  blocks.Read("block_size_distribution/score_scale_ratio", plan.slideScale);
  std::vector<float> longBlocks{1, 1.2f, 1, 0.666f, 1.5f, 1.7f, 0.666f, 1.5f, 1.7f, 0.666f, 1.666f};
  blocks.ReadTogether(
      TopicMember{"blank_number_distribution/distribution", plan.mostGaps, {{3, 3, 3, 3}}},
      TopicMember{"block_size_distribution/distribution_function/size_1", plan.ones,
                  std::vector<float>(11, 1)},
      TopicMember{"block_size_distribution/distribution_function/size_2",
                  plan.twos,
                  {1.2f, 1.2f, 1.2f, 1, 1.2f, 1.2f, 1, 1.2f, 1.2f, 1, 1}},
      TopicMember{"block_size_distribution/distribution_function/size_3", plan.threes, longBlocks},
      TopicMember{"block_size_distribution/distribution_function/size_4", plan.fours, longBlocks},
      TopicMember{"block_size_distribution/step_num_list",
                  plan.stretchStarts,
                  {0, 10, 25, 40, 45, 65, 85, 90, 130, 150}},
      TopicMember{"block_size_distribution/cycle", plan.lastStretches, {11, 11}},
      TopicMember{"block_size_distribution/size_flex_ratio", plan.lengthFactors, {1, 1, 1, 1}},
      TopicMember{"block_size_distribution/large_block_random_ratio", plan.longFactor, {1, 1}});

  Topic rows = topic / "special_interpose_strategy", fit = rows / "auto_fit_strategy";
  Topic player = fit / "user_level_factor";
  player.Read("minimun_fit_ratio_die", plan.atTop.rest);
  player.Read("minimun_fit_ratio_notdie", plan.below.rest);
  player.Read("score_step_length", plan.scorePerStep);
  fit.Read("function_type/method_type", plan.decline);
  fit.Read("fit_row", plan.preparedRows);
  fit.Read("fit_row_die", plan.atTop.preparedRows);
  fit.Read("fit_row_notdie", plan.below.preparedRows);
  fit.Read("fit_scale_ratio/scale_ratio_die", plan.atTop.scale);
  fit.Read("fit_scale_ratio/scale_ratio_notdie", plan.below.scale);
  rows.Read("auto_fill_height_strategy/score_scale_ratio", plan.heightScoreScale);
  rows.ReadTogether(
      TopicMember{"auto_fit_strategy/user_level_factor/fit_ratio_decline_speed_die",
                  plan.atTop.declines,
                  {2, 3, 4, 5, 6, 7}},
      TopicMember{"auto_fit_strategy/user_level_factor/minimun_fit_ratio_die_separate", plan.atTop.rests},
      TopicMember{"auto_fit_strategy/user_level_factor/fit_ratio_decline_speed_notdie",
                  plan.below.declines,
                  {5, 6, 7, 8, 9, 10}},
      TopicMember{"auto_fit_strategy/user_level_factor/minimun_fit_ratio_notdie_separate", plan.below.rests},
      TopicMember{
          "auto_fill_height_strategy/strategy/score_list", plan.heightScores, {0, 80, 500, 1000, 2000}},
      TopicMember{"auto_fill_height_strategy/strategy/maxinum_remain_height", plan.freeRows, {8, 7, 6, 5, 4}},
      TopicMember{"auto_fit_strategy/continuous_fit_strategy", plan.streaks});
  return plan;
}

}  // namespace game
