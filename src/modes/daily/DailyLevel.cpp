#include "modes/daily/DailyLevel.h"

#include "modes/daily/DailyLoop.h"
#include "scene/Object.h"
#include "state/neighbours/DailyChallenge.h"

namespace game {

void DailyLevel::AddLoop(engine::Object& screen) const { screen.Add<DailyLoop>(); }
GoalLevel* DailyLevel::Goal() const { return &DailyChallenge::Get().Level(); }
bool DailyLevel::IsLesson() const { return Goal()->IsFirstSteps(); }
SecondChanceRules DailyLevel::SecondChance() const { return *dailySecondChance; }

}  // namespace game
