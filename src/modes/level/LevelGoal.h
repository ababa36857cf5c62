#pragma once
#include <map>
#include <span>
#include <string_view>

namespace game {

enum class SpecialKind;

enum class WinCondition { Collection, Score, Line };
// What a level is about, as level files write it.
enum class LevelType { Gem, Stone, Ice, Score, Line };
std::span<const std::string_view> NamesOf(LevelType);

// What a level asks for: blocks to collect, a score, or rows to clear.
struct LevelGoal {
  using Items = std::map<SpecialKind, int>;  // so many blocks of each kind

  WinCondition condition = WinCondition::Collection;
  LevelType type = LevelType::Gem;
  Items items;
  int score = 0, rows = 0;

  static Items ReadItems(std::string_view text);  // "101,5;4,3": five gems and three stones
  // A number of blocks or rows, so many hundredths more or less for this player, rounded away from it.
  static int Adjusted(int count, float by);
};

// A block that a level may ask for.
bool IsGoalKind(SpecialKind kind);

}  // namespace game
