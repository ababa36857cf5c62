/*
 * Builds the rules from a configuration topic in layers: Read fills the common groups, ReadOfLevel
 * adds the relief, and ReadOfJourney adds the case of the experiment.
 */
#include "board/round/SecondChanceRules.h"

namespace game {

SecondChanceRules SecondChanceRules::Read(const Topic& topic) {
  SecondChanceRules rules{.isOn = topic.Flag("switch")};
  topic.Read("revive_strategy", rules.offers);
  topic.Read("popup_strategy", rules.countdown);
  topic.Read("rivive_reward", rules.reward);
  topic.Read("rv_ctr_strategy", rules.takers);
  return rules;
}

SecondChanceRules SecondChanceRules::ReadOfLevel(const Topic& topic) {
  SecondChanceRules rules = Read(topic);
  // After Read alone the relief keeps its defaults, chance 0 and 0 rows later.
  topic.Read("difficulty_after_revive", rules.relief);
  return rules;
}

SecondChanceRules SecondChanceRules::ReadOfJourney(const Topic& topic) {
  SecondChanceRules rules = ReadOfLevel(topic);
  rules.group = topic.CaseId();
  return rules;
}

}  // namespace game
