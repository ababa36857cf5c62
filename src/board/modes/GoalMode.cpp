#include "board/modes/GoalMode.h"

#include "board/rows/ReadyBlocksManager.h"

namespace game {

Row GoalMode::TakeRow() const { return ReadyBlocksManager::Instance().TakeNextOfLevel(); }
void GoalMode::PrepareRow() const {
  ReadyBlocksManager::Instance().CallUpdateDailyChallengeABReadyBlocks(true);
}

}  // namespace game
