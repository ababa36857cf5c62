#pragma once
#include <array>

namespace game {

// What is counted in one attempt at a level, from its start to its end.
struct LevelFigures {
  int score = 0, combos = 0, clearedRows = 0, slides = 0;
  int blocks = 0;  // that have risen
  double seconds = 0;
  int secondChancesOffered = 0, secondChancesTaken = 0;
  // One free row is left: how often the player has slid like that, and how often he has escaped.
  int freeRows = 0;  // above the stack, when the last slide was over
  bool isNearTop = false;
  int slidesNearTop = 0, escapes = 0;
  int goldRewards = 0;
  int helpingRows = 0, rescues = 0;    // rows that fitted; those of them that came near the top
  std::array<int, 3> hardFragments{};  // prepared pieces of board that rose, by difficulty
};

}  // namespace game
