#include "modes/minigames/LeverStreak.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>

#include "app/Tools.h"
#include "assets/Files.h"
#include "base/Strings.h"
#include "host/topics/RemoteRecord.h"
#include "state/LogHelper.h"

namespace game {

using engine::Json;

namespace {

// The number of the table that belongs to each level, for games with so many levels.
struct StreakTables {
  std::vector<int> of3, of4, of5, of6, of7, of8, of9, of10;
  Fields(As(of3, "lv_fuuu_target_3"), As(of4, "lv_fuuu_target_4"), As(of5, "lv_fuuu_target_5"),
         As(of6, "lv_fuuu_target_6"), As(of7, "lv_fuuu_target_7"), As(of8, "lv_fuuu_target_8"),
         As(of9, "lv_fuuu_target_9"), As(of10, "lv_fuuu_target_10"))
  static StreakTables Read(const Topic& topic) { return topic.Whole<StreakTables>("lv_growth_adjust"); }
};
const RemoteRecord<StreakTables> tablesOfLevels{"topic-8ujbo7629"};

// How many tables further the player gets after so many losses. Some levels have steps of their own; the last
// one of a game is level -1.
struct StreakSteps {
  struct Special {
    std::vector<int> levels, steps;
    Fields(As(levels, "lv_id"), As(steps, "fuuu_target_adjust_overwrite"))
  };
  std::vector<int> usual;
  std::vector<Special> special;
  Fields(As(usual, "base_fuuu_target_adjust_add"), As(special, "special_fuuu_target_adjust_add"))
  static StreakSteps Read(const Topic& topic) { return topic.Whole<StreakSteps>("single_lv_control"); }
};
const RemoteRecord<StreakSteps> stepsAfterLosses{"topic-8ukp3qchb"};

// 0: none belongs to that level.
int TableOfLevel(int level, int levelCount) {
  const StreakTables& all = *tablesOfLevels;
  constexpr int fewest = 3;
  const std::vector<int>* byCount[] = {&all.of3, &all.of4, &all.of5, &all.of6,
                                       &all.of7, &all.of8, &all.of9, &all.of10};
  if (levelCount < fewest || levelCount >= fewest + static_cast<int>(std::size(byCount))) return 0;
  const std::vector<int>& tables = *byCount[levelCount - fewest];
  auto place = static_cast<size_t>(std::clamp(level, 1, levelCount)) - 1;
  return place < tables.size() ? tables[place] : 0;
}

int StepsAfter(int losses, bool isLastLevel) {
  const std::vector<int>* steps = &stepsAfterLosses->usual;
  auto own = std::ranges::find_if(stepsAfterLosses->special, [&](const StreakSteps::Special& special) {
    return std::ranges::count(special.levels, isLastLevel ? -1 : 0) > 0;
  });
  if (own != stepsAfterLosses->special.end()) steps = &own->steps;
  if (steps->empty()) return 0;
  return (*steps)[std::min(static_cast<size_t>(std::max(losses, 0)), steps->size() - 1)];
}

// A band is a text: "[0.2,0.5]". Its lower end lies outside.
bool IsIn(std::string_view band, float value) {
  Json ends;
  return Json::TryParse(band, ends) && static_cast<float>(ends[0].AsDouble()) < value &&
         value <= static_cast<float>(ends[1].AsDouble());
}

}  // namespace

void LeverStreak::Begin(std::string_view mode, int level, int levelCount, int losses) {
  _speed = _specials = 1;
  int table = TableOfLevel(level, levelCount);
  if (table == 0) return;
  table += StepsAfter(losses, level >= levelCount);
  std::optional<std::string> text = engine::Files::Read(
      fmt::format("Assets/AssetBundleGroup/MiniGame/Common/Fuuu/{}{}", mode, table), ".txt");
  Json rows;
  if (text && Json::TryParse(*text, rows) && rows.IsArray())
    _table = engine::FromJson<std::vector<MiniGameFuuData>>(rows);
}

void LeverStreak::Note(float spent, float rows, int tenths) {
  for (const MiniGameFuuData& row : _table) {
    const std::string* factors[] = {&row.percent_10, &row.percent_20, &row.percent_30,
                                    &row.percent_40, &row.percent_50, &row.percent_60,
                                    &row.percent_70, &row.percent_80, &row.percent_90};
    if (tenths < 1 || tenths > static_cast<int>(std::size(factors))) return;
    if (!IsIn(row.X1, spent) || !IsIn(row.X2, rows)) continue;
    const std::string& both = *factors[tenths - 1];
    std::vector<std::string_view> parts = engine::Split(both, '|');
    if (parts.size() < 2) {
      LogHelper::LogError("minigame fuuu data error data is " + both);
      continue;
    }
    _speed = Tools::ParseFloat(parts[0]);
    _specials = Tools::ParseFloat(parts[1]);
    LogHelper::LogFormat("MiniGameNumberAnalyticProcedure: fuu Y1 is {} fuu Y2 is {}", OfSpeed(),
                         OfSpecials());
  }
}

}  // namespace game
