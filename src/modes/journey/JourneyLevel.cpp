#include "modes/journey/JourneyLevel.h"

#include "base/Clock.h"
#include "board/round/IceStoneBlocksManager.h"
#include "board/round/StreamLightManager.h"
#include "host/topics/VantorConfig.h"
#include "state/neighbours/Journey.h"

namespace game {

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

int JourneyLevel::Theme() const {
  constexpr int beforeJourneys = 510002;  // the number of the first journey's theme comes next, and so on
  return beforeJourneys + Journey::Get().CurJourneyId();
}

bool JourneyLevel::HelpsPlayer() const { return !Journey::Get().IsInInsertedLevel(); }

}  // namespace game
