#include "board/rows/SpecialsPlan.h"

#include <algorithm>

namespace game {

SpecialsPlan SpecialsPlan::Read(const Topic& topic) {
  Topic first = topic / "first_show_time", ratio = topic / "special_block_ratio";
  SpecialsPlan plan{.isOn = topic.Text("mode/mode") == "new_mode",
                    .firstGoldHasVideo = first.IsOn("rule_first_gold_block/action/rv_chance", "on")};
  first.Read("rule_first_split_block/when/round_start", plan.demonstrationRound);
  first.Read("rule_first_split_block/when/step_number", plan.demonstrationSlide);
  first.Read("rule_first_gold_block/when/round_start", plan.firstGoldRound);
  first.Read("rule_first_gold_block/when/remain_height", plan.firstGoldHeight);
  topic.Read("distribution", plan.stretches);
  // So many blocks rise in no round, and each has a place in a list.
  constexpr int longestStretch = 10'000;
  plan.stretches.blocks = std::clamp(plan.stretches.blocks, 0, longestStretch);
  ratio.Read("show_gold_when_ad_received", plan.needsVideo);
  ratio.ReadTogether(TopicMember{"split_gold_rainbow_distribution", plan.weights, {75, 25, 0}},
                     TopicMember{"gold_no_disturb_strategy", plan.sparing},
                     TopicMember{"special_condition_list", plan.goodPrices});
  return plan;
}

}  // namespace game
