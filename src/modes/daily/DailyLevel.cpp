#include "modes/daily/DailyLevel.h"

#include "host/topics/VantorConfig.h"
#include "modes/daily/DailyLoop.h"
#include "scene/Object.h"
#include "state/neighbours/DailyChallenge.h"

namespace game {

void DailyLevel::AddLoop(engine::Object& screen) const { screen.Add<DailyLoop>(); }
GoalLevel* DailyLevel::Goal() const { return &DailyChallenge::Get().Level(); }
bool DailyLevel::IsLesson() const { return Goal()->IsFirstSteps(); }
SecondChanceStrategy DailyLevel::SecondChance() const {
  return *VantorConfig::Instance().LevelSystemSecondChanceStrategy();
}

}  // namespace game
