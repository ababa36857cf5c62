#include "modes/daily/DailyLevel.h"

#include "host/topics/VantorConfig.h"
#include "state/neighbours/DailyChallenge.h"

namespace game {

GoalLevel* DailyLevel::Goal() const { return &DailyChallenge::Get().Level(); }
bool DailyLevel::IsLesson() const { return Goal()->IsFirstSteps(); }
SecondChanceStrategy DailyLevel::SecondChance() const {
  return *VantorConfig::Instance().LevelSystemSecondChanceStrategy();
}

}  // namespace game
