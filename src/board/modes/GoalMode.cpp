#include "board/modes/GoalMode.h"

#include "board/rows/ReadyBlocksManager.h"

namespace game {

Row GoalMode::TakeRow(ReadyBlocksManager& waiting) const { return waiting.TakeNextOfLevel(); }
void GoalMode::PrepareRow(ReadyBlocksManager& waiting) const { waiting.PrepareNextOfLevel(); }

}  // namespace game
