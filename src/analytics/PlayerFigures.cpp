#include "analytics/PlayerFigures.h"

#include "board/round/SecondChanceRules.h"
#include "host/PlatformBridge.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "strategy/MainGameStrategy.h"

namespace game {

PlayerFigures PlayerFigures::Now() {
  DailyChallenge& daily = DailyChallenge::Get();
  Journey& journey = Journey::Get();
  const SecondChanceRules* secondChance = secondChanceOnJourney.IfRead();
  JourneyGroups groups = journey.Groups();
  return {
      .isDebug = PlatformBridge::isDebug(),
      .mayNotify = PlayerProfile::NotifyPermission,
      .customer = PlayerProfile::NewCustomerUserId(),
      .customerKind = PlayerProfile::NewCustomerUserIdType(),
      .day = PlayerProfile::LoginDayNum(),
      .daysPlayed = PlayerProfile::ActiveDay(),
      .growthLevel = PlayerProfile::GrowthLevel(),
      .abilityGrade = PlayerProfile::AudienceAbilityGrade(),
      .background = PlayerProfile::BackgroundId(),
      .bestScore = PlayerProfile::BestScore(),
      .rounds = PlayerProfile::TotalRound(),
      .dailyLevels = daily.LevelsPlayed(),
      .dailyDays = daily.DaysPlayed(),
      .journeyLevels = PlayerProfile::JourneyLevelCount(),
      .journeyDays = journey.DaysPlayed(),
      .journeyUnlocked = journey.LevelsUnlocked(),
      .journeys = journey.ActiveJourneys(),
      .journeyWon = journey.LevelsWon(),
      .experiments = {.growth = MainGameStrategy::GroupOfPlayer(),
                      .dailyUnlock = daily.Group(),
                      .journeyUnlock = groups.rules,
                      .journeyBase = groups.rows,
                      .journeyMultiple = groups.maps,
                      .journeySingle = groups.attempts,
                      .journeyScript = groups.scripts,
                      .journeySpecials = groups.gold,
                      .journeyRevive = secondChance ? secondChance->group : 0},
  };
}

}  // namespace game
