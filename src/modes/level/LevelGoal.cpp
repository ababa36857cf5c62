#include "modes/level/LevelGoal.h"

#include <cmath>

#include "app/Tools.h"
#include "base/Strings.h"
#include "state/records/SpecialKind.h"

namespace game {

std::span<const std::string_view> NamesOf(LevelType) {
  static constexpr std::string_view names[] = {"Gem", "Stone", "Ice", "Score", "Line"};
  return names;
}

LevelGoal::Items LevelGoal::ReadItems(std::string_view text) {
  Items items;
  if (text.empty()) return items;
  for (std::string_view entry : engine::Split(text, ';')) {
    std::vector<std::string_view> numbers = engine::Split(entry, ',');
    numbers.resize(2);
    items.try_emplace(static_cast<SpecialKind>(Tools::ParseInt(numbers[0])), Tools::ParseInt(numbers[1]));
  }
  return items;
}

int LevelGoal::Adjusted(int count, float by) {
  double share = std::nearbyint(static_cast<double>(by) * 100) / 100;
  double more = std::ceil(std::abs(share) * count);
  return count + static_cast<int>(share < 0 ? -more : more);
}

bool IsGoalKind(SpecialKind kind) {
  return kind == SpecialKind::Stone || kind == SpecialKind::Ice || IsStoneCollect(kind) ||
         (kind >= SpecialKind::Collect_1 && kind <= SpecialKind::Collect_4);
}

}  // namespace game
