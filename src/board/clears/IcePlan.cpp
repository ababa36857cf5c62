#include "board/clears/IcePlan.h"

namespace game {

IcePlan IcePlan::Read(const Topic& topic) {
  IcePlan plan{.isOn = topic.Text("strategy_mode/mode", "file_config") != "file_config"};
  std::vector<float> scores{6000, 8000, 10000, 15000, 20000, 50000, 80000};
  (topic / "ice_block_general_strategy")
      .ReadTogether(TopicMember{"score_list", plan.scores, scores},
                    TopicMember{"ice_number_distribution/ice_num_1", plan.ones, {1, 1, 1, 1, 1, 1, 0.5}},
                    TopicMember{"ice_number_distribution/ice_num_2", plan.twos, {0, 0, 0.5, 0.5, 1, 1, 1}},
                    TopicMember{"ice_number_distribution/ice_num_3", plan.threes, {0, 0, 0, 0.5, 0.5, 1, 1}},
                    TopicMember{"ice_location", plan.rows, {2, 3, 4, 4, 4, 5, 5}},
                    TopicMember{"max_ice_number", plan.most, {2, 2, 3, 3, 4, 4, 5}},
                    TopicMember{"step_gap", plan.slidesBetween, {8, 7, 6, 5, 5, 4, 4}});
  Topic feature = topic / "ice_block_feature_strategy";
  feature.ReadTogether(TopicMember{"ice_block_size_ratio",
                                   plan.lengths,
                                   {{{0.3f, 0.2f, 0.1f, 0.4f}, 0.8f},
                                    {{0.1f, 0.2f, 0.3f, 0.4f}, 0.2f},
                                    {{0.5f, 0.2f, 0.1f, 0.2f}, 0.5f},
                                    {{0.3f, 0.2f, 0.1f, 0.4f}, 0.8f}}},
                       TopicMember{"cycle", plan.lastLengths, {2, 3}});
  feature.Read("first_ice_block_score_ratio", plan.firstScoreScale);
  feature.Read("score_list_scale_ratio", plan.scoreGapScale);

  // The first score moves by one ratio, the distances between the scores by the other, all in single
  // precision.
  if (plan.scores.empty()) plan.scores = scores;
  float ratio = plan.firstScoreScale, first = plan.scores[0] * ratio;
  for (float& score : plan.scores) score = first + plan.scoreGapScale * (score * ratio - first);
  return plan;
}

}  // namespace game
