#include "board/modes/GoalMode.h"

#include "board/rows/WaitingRows.h"

namespace game {

Row GoalMode::TakeRow(WaitingRows& waiting) const { return waiting.TakeNextOfLevel(); }
void GoalMode::PrepareRow(WaitingRows& waiting) const { waiting.PrepareNextOfLevel(); }

}  // namespace game
