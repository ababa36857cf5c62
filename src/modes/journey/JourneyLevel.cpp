#include "modes/journey/JourneyLevel.h"

#include <fmt/format.h>

#include "base/Clock.h"
#include "board/round/LastItemLight.h"
#include "board/round/ObstacleStep.h"
#include "modes/journey/JourneyLoop.h"
#include "modes/journey/JourneyProgress.h"
#include "scene/Object.h"

namespace game {

void JourneyLevel::AddLoop(engine::Object& screen) const { screen.Add<JourneyLoop>(); }
void SlidleLevel::AddLoop(engine::Object& screen) const { screen.Add<SlidleLoop>(); }

GoalLevel* JourneyLevel::Goal() const { return &JourneyProgress::Instance().Level(); }
SecondChanceRules JourneyLevel::SecondChance() const { return *secondChanceOnJourney; }

float JourneyLevel::SideGapRate() const {
  LevelRows* tuning = Goal()->Rows();
  return tuning ? tuning->SideGapRate() : 0;
}

// The level says which blocks turn to ice, once its opening dialog is gone.
engine::Task<> JourneyLevel::Freeze(const RoundSteps& /*steps*/) const {
  co_await engine::Until([] { return JourneyRound::Instance().IsGoalRead(); });
  GoalLevel& level = *Goal();
  co_await ObstacleStep::ShowFrozen(level.TakeNewIce());
  if (level.LacksOneItem()) LastItemLight::Instance().Begin();
}

int JourneyLevel::Theme() const {
  constexpr int beforeJourneys = 510002;  // the number of the first journey's theme comes next, and so on
  return beforeJourneys + JourneyProgress::Instance().CurJourneyId();
}

GameMode::Music JourneyLevel::BoardMusic() const {
  return {fmt::format("journey_{}", JourneyProgress::Instance().CurJourneyId()), 0.2f};
}

bool JourneyLevel::HelpsPlayer() const { return !JourneyProgress::Instance().IsInInsertedLevel(); }

}  // namespace game
