#include "modes/journey/InsertedLevelPlan.h"

#include <algorithm>

namespace game {

InsertedLevelPlan InsertedLevelPlan::Read(const Topic& topic) {
  InsertedLevelPlan plan{.isOn = topic.Flag("minigame_switch")};
  topic.Read("minigame_unlocked_type", plan.unlocked);
  topic.Read("minigame_show_strategy", plan.places);
  topic.Read("general_play_strategy", plan.skips);
  return plan;
}

bool InsertedLevelPlan::HasType(std::string_view type) const {
  return std::ranges::count(unlocked.types, type) > 0;
}

}  // namespace game
