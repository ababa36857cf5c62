/*
 * Turns the topic into the rules for one round, starting from the switch and the group.
 */
#include "board/round/BestScores.h"

#include "state/LogHelper.h"

namespace game {

BestScoreRules ReadBestScores(const Topic& topic) {
  BestScoreRules rules{.isOn = topic.Flag("switch"), .group = static_cast<int>(topic.Number("case", 0))};
  topic.Read("roundstart_goal/max_gap_to_target", rules.maxGapToTarget);
  topic.Read("roundstart_goal/roundstart_banner_show_place", rules.bannerPlace);
  // The check comes first so that the JSON text isn't built for nothing.
  if (LogHelper::WouldLog()) LogHelper::LogFormat("BestScoreStrategy is {}", engine::ToJson(rules).Text());
  return rules;
}

}  // namespace game
