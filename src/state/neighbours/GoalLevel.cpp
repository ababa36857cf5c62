#include "state/neighbours/GoalLevel.h"

#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"

namespace game {

namespace {

bool isJourney = false;

}  // namespace

GoalLevel& GoalLevel::Current() { return isJourney ? Journey::Get().Level() : DailyChallenge::Get().Level(); }

void GoalLevel::Choose(std::string_view name) {
  if (name != "Journey" && name != "LevelSystem") return;
  isJourney = name == "Journey";
  Resets::Add([] { isJourney = false; });
}

}  // namespace game
