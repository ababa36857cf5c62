#pragma once

namespace game {

// What is special about a block. Most are plain.
enum class SpecialKind {
  Plain = 0,
  Rainbow = 1,
  Bronze = 2,  // cuts the blocks above and below it when it goes
  Gold = 3,    // takes all blocks of the most common colour with it
  Stone = 4,   // can't be pushed, and is worth more
  Ice = 5,     // a frozen block of the goal levels
  // what a goal level asks the player to collect
  Collect_1 = 101,
  Collect_2 = 102,
  Collect_3 = 103,
  Collect_4 = 104,
  Stone_Collect_1 = 106,
  Stone_Collect_2 = 107,
  Stone_Collect_3 = 108,
  Stone_Collect_4 = 109,
  MiniGameWater = 110
};

// What was saved or sent may hold any number. The compiler misses each kind that isn't listed.
constexpr bool IsKnown(SpecialKind kind) {
  switch (kind) {
    case SpecialKind::Plain:
    case SpecialKind::Rainbow:
    case SpecialKind::Bronze:
    case SpecialKind::Gold:
    case SpecialKind::Stone:
    case SpecialKind::Ice:
    case SpecialKind::Collect_1:
    case SpecialKind::Collect_2:
    case SpecialKind::Collect_3:
    case SpecialKind::Collect_4:
    case SpecialKind::Stone_Collect_1:
    case SpecialKind::Stone_Collect_2:
    case SpecialKind::Stone_Collect_3:
    case SpecialKind::Stone_Collect_4:
    case SpecialKind::MiniGameWater:
      return true;
  }
  return false;
}

inline bool IsStoneCollect(SpecialKind kind) {
  return kind >= SpecialKind::Stone_Collect_1 && kind <= SpecialKind::Stone_Collect_4;
}

}  // namespace game
