#include "board/modes/GoalMode.h"

#include "base/Clock.h"
#include "board/round/IceStoneBlocksManager.h"
#include "board/round/StreamLightManager.h"
#include "board/rows/ReadyBlocksManager.h"
#include "host/topics/VantorConfig.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"

namespace game {

Row GoalMode::TakeRow() const { return ReadyBlocksManager::Instance().TakeNextOfLevel(); }
void GoalMode::PrepareRow() const {
  ReadyBlocksManager::Instance().CallUpdateDailyChallengeABReadyBlocks(true);
}

GoalLevel* DailyLevel::Goal() const { return &DailyChallenge::Get().Level(); }
bool DailyLevel::IsLesson() const { return Goal()->IsFirstSteps(); }
SecondChanceStrategy DailyLevel::SecondChance() const {
  return *VantorConfig::Instance().LevelSystemSecondChanceStrategy();
}

GoalLevel* JourneyLevel::Goal() const { return &Journey::Get().Level(); }
SecondChanceStrategy JourneyLevel::SecondChance() const {
  return *VantorConfig::Instance().JourneySecondChanceStrategy();
}

float JourneyLevel::SideGapRate() const {
  LevelRows* tuning = Goal()->Rows();
  return tuning ? tuning->GetSideBlankRate() : 0;
}

// The level says which blocks turn to ice, once its opening dialog is gone.
engine::Task<> JourneyLevel::Freeze() const {
  co_await engine::Until([] { return Journey::Get().IsLevelStartDialogClosed(); });
  GoalLevel& level = *Goal();
  co_await IceStoneBlocksManager::Instance().GenerateIceBlocks(level.GetIceBlockPosList());
  if (level.IsTheLastCollection()) StreamLightManager::Instance().StartShowStreamLight();
}

bool JourneyLevel::HelpsPlayer() const { return !Journey::Get().IsInInsertedLevel(); }

}  // namespace game
