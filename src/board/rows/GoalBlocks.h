#pragma once
#include "board/rules/Block.h"

namespace game {

class GoalLevel;
struct PlayedRound;

// Hides what a goal level asks for in a row that is still to rise.
class GoalBlocks {
 public:
  // One block of the row carries the goal, unless the row has one already, and another may turn to gold.
  static void PutGoal(const PlayedRound& round, Row& row, GoalLevel& level, SpecialKind goal);
};

}  // namespace game
