/*
 * Works out the player's growth level from the lines removed so far and picks the configuration
 * row for it. GetGrowthLevel extends a list of thresholds kept between calls, with
 * GetCurrentExperience giving each next one. The chosen row is held until the setter replaces it,
 * so it does not follow the level by itself.
 */
#include <algorithm>
#include <limits>

#include "host/beans/Growth.h"
#include "host/topics/VantorConfig.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"

namespace game {

bool VantorConfig::GetGrowthStategySwitch() { return GrowthStrategyConfig()->growth_switch; }

// The table of the configuration goes on by its function as far as the player needs it.
int VantorConfig::GetGrowthLevel() {
  auto& thresholds = _growthThresholds;
  auto add = [&](int lines) {
    if (std::ranges::find(thresholds, lines) == thresholds.end()) thresholds.push_back(lines);
  };
  if (thresholds.empty()) {
    for (int lines : GrowthStrategyConfig()->GrowthExperienceLevelTable.config_table.experience_list)
      add(lines);
    if (thresholds.empty()) add(100);
  }
  const int cleared = PlayerProfile::TotalRemoveLine();
  // With a last threshold of 100, a step of 20000 and 25000 lines, this adds 20100 and 40100,
  // which makes level 3. Exactly 100 lines are still level 1.
  for (int last = thresholds.back(); last < cleared;) add(last = GetCurrentExperience(last));

  auto reached = std::ranges::find_if(thresholds, [&](int lines) { return lines >= cleared; });
  int level = reached == thresholds.end() ? 1 : static_cast<int>(reached - thresholds.begin()) + 1;
  LogHelper::LogFormat("GrowthStrategy 当前总消行数: {}, 当前level: {}", cleared, level);
  return level;
}

int VantorConfig::GetCurrentExperience(int experience) {
  auto& function = GrowthStrategyConfig()->GrowthExperienceLevelTable.function_table;
  // The step is above zero in both cases and the sum stops at the largest int, so the loop in
  // GetGrowthLevel comes to an end.
  int step = function.function_type == "const" && function.unit > 0 ? function.unit : 20000;
  return experience > std::numeric_limits<int>::max() - step ? std::numeric_limits<int>::max()
                                                             : experience + step;
}

GrowthLevelConfigTable VantorConfig::GetGrowthLevelConfigTable() {
  auto& rows = GrowthStrategyConfig()->GrowthLevelConfigTables;
  if (rows.empty()) return {};
  auto row = std::ranges::find(rows, GetGrowthLevel(), &game::GrowthLevelConfigTable::level);
  // A level without a row of its own gets the last row.
  return row == rows.end() ? rows.back() : *row;
}

const GrowthLevelConfigTable& VantorConfig::GrowthLevelConfigTable() {
  if (!_growthRow) GrowthLevelConfigTable(GetGrowthLevelConfigTable());
  return *_growthRow;
}
void VantorConfig::GrowthLevelConfigTable(game::GrowthLevelConfigTable row) {
  _growthRow = std::make_shared<game::GrowthLevelConfigTable>(std::move(row));
}

}  // namespace game
