#include "board/modes/GoalMode.h"

#include "board/neighbours/GoalLevels.h"
#include "board/round/IceStoneBlocksManager.h"
#include "board/round/StreamLightManager.h"
#include "board/rows/ReadyBlocksManager.h"
#include "host/topics/VantorConfig.h"

namespace game {

Row GoalMode::TakeRow() const { return ReadyBlocksManager::Instance().TakeNextOfLevel(); }
void GoalMode::PrepareRow() const {
  ReadyBlocksManager::Instance().CallUpdateDailyChallengeABReadyBlocks(true);
}

GoalLevel* DailyLevel::Goal() const { return &GoalLevels::Get().DailyChallenge(); }
bool DailyLevel::IsLesson() const { return Goal()->IsFirstSteps(); }
SecondChanceStrategy DailyLevel::SecondChance() const {
  return *VantorConfig::Instance().LevelSystemSecondChanceStrategy();
}

GoalLevel* JourneyLevel::Goal() const { return &GoalLevels::Get().Journey(); }
SecondChanceStrategy JourneyLevel::SecondChance() const {
  return *VantorConfig::Instance().JourneySecondChanceStrategy();
}

float JourneyLevel::SideGapRate() const {
  AddAndFitData* tuning = Goal()->GetAddAndFitData();
  return tuning ? tuning->GetSideBlankRate() : 0;
}

// The level says which blocks turn to ice, once its opening dialog is gone.
engine::Task<> JourneyLevel::Freeze() const {
  co_await engine::Until([] { return GoalLevels::Get().IsLevelStartDialogClosed(); });
  GoalLevel& level = *Goal();
  co_await IceStoneBlocksManager::Instance().GenerateIceBlocks(level.GetIceBlockPosList());
  if (level.IsTheLastCollection()) StreamLightManager::Instance().StartShowStreamLight();
}

bool JourneyLevel::HelpsPlayer() const { return !GoalLevels::Get().IsJourneyMultiGame(); }

}  // namespace game
