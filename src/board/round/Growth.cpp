/*
 * Turns the number of cleared rows into a level and the level into a setup for the board. Growth
 * keeps the setup chosen by BeginRound, and Setup chooses one itself if none has been kept yet.
 */
#include "board/round/Growth.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "app/Lasting.h"
#include "state/LogTag.h"
#include "state/PlayerProfile.h"

namespace game {

namespace {

constexpr LogTag note("GrowthStrategy ");

int After(int rows, const GrowthPlan::Beyond& beyond) {
  // The step is positive in either case, which the loop in LevelAfter needs to come to an end.
  int step = beyond.kind == "const" && beyond.rows > 0 ? beyond.rows : 20000;
  constexpr int most = std::numeric_limits<int>::max();
  // Stops at the largest int instead of overflowing.
  return rows > most - step ? most : rows + step;
}

}  // namespace

GrowthPlan GrowthPlan::Read(const Topic& topic) {
  GrowthPlan plan{.isOn = topic.IsOn("switch/growth_switch")};
  Level first{.theme = {"default", "default"}}, second = first;
  second.level = 2;
  topic.ReadTogether(
      TopicMember{"user_growth_line/experience_level_table",
                  plan.steps,
                  {.table = {{1000, 2000, 4000, 8000, 12000}, {1, 2, 3, 4, 5}}, .beyond = {"const", 6000}}},
      TopicMember{"level_config_table/level_config_table", plan.levels, {first, second}});
  return plan;
}

// The level is the place of the first step that hasn't been passed.
int GrowthPlan::LevelAfter(int clearedRows) const {
  std::vector<int> ends;
  auto add = [&](int rows) {
    // A repeated end is dropped, because the place in this list is the level.
    if (std::ranges::find(ends, rows) == ends.end()) ends.push_back(rows);
  };
  for (int rows : steps.table.rows) add(rows);
  if (ends.empty()) add(100);
  // With the default table and 20000 cleared rows, 18000 and 24000 are added after 12000; 24000 is
  // the first end not passed, so the level is 7. Exactly 1000 rows are still level 1.
  for (int last = ends.back(); last < clearedRows;) add(last = After(last, steps.beyond));

  auto reached = std::ranges::find_if(ends, [&](int rows) { return rows >= clearedRows; });
  int level = reached == ends.end() ? 1 : static_cast<int>(reached - ends.begin()) + 1;
  note("当前总消行数: {}", clearedRows);
  note("当前level: {}", level);
  return level;
}

GrowthPlan::Level GrowthPlan::SetupAfter(int clearedRows) const {
  if (levels.empty()) return {};
  // Found by its own number, not by its place, so the levels may come in any order, but the last
  // in the list serves all that aren't found.
  auto level = std::ranges::find(levels, LevelAfter(clearedRows), &Level::level);
  if (level != levels.end()) return *level;
  note("超出配置，当前使用的level: {}", levels.back().level);
  return levels.back();
}

const GrowthPlan::Level& Growth::Setup() {
  auto& setup = Lasting<std::optional<GrowthPlan::Level>>();
  return setup ? *setup : BeginRound(PlayerProfile::TotalRemoveLine());
}

const GrowthPlan::Level& Growth::BeginRound(int clearedRows) {
  return Lasting<std::optional<GrowthPlan::Level>>().emplace(growthPlan->SetupAfter(clearedRows));
}

}  // namespace game
