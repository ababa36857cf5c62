#include "analytics/PlayerFigures.h"

#include "board/round/SecondChanceRules.h"
#include "host/PlatformBridge.h"
#include "host/topics/VantorConfig.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "strategy/GameStrategyManager.h"

namespace game {

PlayerFigures PlayerFigures::Now() {
  DailyChallenge& daily = DailyChallenge::Get();
  Journey& journey = Journey::Get();
  const VantorConfig& config = VantorConfig::Instance();
  const SecondChanceRules* secondChance = secondChanceOnJourney.IfRead();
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
      .experiments = {.growth = GameStrategyManager::GroupOfPlayer(),
                      .dailyUnlock = config.GetLevelSystemVTCaseId(),
                      .journeyUnlock = config.GetJourneyVTCaseId(),
                      .journeyBase = config.GetJourneyLevelBaseDifficultyBeanCaseId(),
                      .journeyMultiple = config.GetJourneyMultipleLvDifficultyBeanCaseId(),
                      .journeySingle = config.GetJourneySingleLvDifficultyBeanCaseId(),
                      .journeyScript = config.GetJourneyFuuuStrategyCaseId(),
                      .journeySpecials = config.GetJourneySpecialBlockStrategyCaseId(),
                      .journeyRevive = secondChance ? secondChance->group : 0},
  };
}

}  // namespace game
