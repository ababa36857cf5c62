#include "modes/minigames/LeverStreak.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>

#include "app/Tools.h"
#include "assets/Files.h"
#include "base/Strings.h"
#include "host/beans/MiniGameLevels.h"
#include "host/topics/MiniGameVantorConfig.h"
#include "state/LogHelper.h"

namespace game {

using engine::Json;

namespace {

// 0: none belongs to that level.
int TableOfLevel(int level, int levelCount) {
  const MiniGameLvFuuTarget& all = *MiniGameVantorConfig::Instance().GetGetMiniGameLvFuuTarget();
  constexpr int fewest = 3;
  const std::vector<int>* byCount[] = {&all.lv_fuuu_target_3, &all.lv_fuuu_target_4, &all.lv_fuuu_target_5,
                                       &all.lv_fuuu_target_6, &all.lv_fuuu_target_7, &all.lv_fuuu_target_8,
                                       &all.lv_fuuu_target_9, &all.lv_fuuu_target_10};
  if (levelCount < fewest || levelCount >= fewest + static_cast<int>(std::size(byCount))) return 0;
  const std::vector<int>& tables = *byCount[levelCount - fewest];
  auto place = static_cast<size_t>(std::clamp(level, 1, levelCount)) - 1;
  return place < tables.size() ? tables[place] : 0;
}

// The last level may have steps of its own.
int StepsAfter(int losses, bool isLastLevel) {
  const FuuTargetAdjustData& rules = *MiniGameVantorConfig::Instance().GetFuuTargetAdjustData();
  const std::vector<int>* steps = &rules.base_fuuu_target_adjust_add;
  auto own = std::ranges::find_if(rules.special_fuuu_target_adjust_add, [&](const auto& special) {
    return std::ranges::count(special.lv_id, isLastLevel ? -1 : 0) > 0;
  });
  if (own != rules.special_fuuu_target_adjust_add.end()) steps = &own->fuuu_target_adjust_overwrite;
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

void LeverStreak::Note(float character, float goal, int tenths) {
  for (const MiniGameFuuData& row : _table) {
    const std::string* factors[] = {&row.percent_10, &row.percent_20, &row.percent_30,
                                    &row.percent_40, &row.percent_50, &row.percent_60,
                                    &row.percent_70, &row.percent_80, &row.percent_90};
    if (tenths < 1 || tenths > static_cast<int>(std::size(factors))) return;
    if (!IsIn(row.X1, character) || !IsIn(row.X2, goal)) continue;
    const std::string& both = *factors[tenths - 1];
    std::vector<std::string_view> parts = engine::Split(both, '|');
    if (parts.size() < 2) {
      LogHelper::LogError("minigame fuuu data error data is " + both);
      continue;
    }
    _speed = Tools::ParseFloat(parts[0]);
    _specials = Tools::ParseFloat(parts[1]);
  }
}

}  // namespace game
