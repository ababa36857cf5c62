#pragma once
#include <memory>
#include <string>
#include <vector>

#include "host/beans/Ability.h"
#include "host/beans/Ads.h"
#include "host/beans/BestScore.h"
#include "host/beans/DailyChallenge.h"
#include "host/beans/Difficulty.h"
#include "host/beans/FuuuScripts.h"
#include "host/beans/GoldOffer.h"
#include "host/beans/Growth.h"
#include "host/beans/Guide.h"
#include "host/beans/IceBlocks.h"
#include "host/beans/Journey.h"
#include "host/beans/LineStrategy.h"
#include "host/beans/Menus.h"
#include "host/beans/MiniGameLevels.h"
#include "host/beans/MiniGameList.h"
#include "host/beans/Notifications.h"
#include "host/beans/Rating.h"
#include "host/beans/SecondChance.h"
#include "host/beans/SpecialBlocks.h"
#include "host/beans/Vibration.h"

namespace game {

// Reads the remote configuration: one getter for each topic value, with the default that stands in where the
// host has nothing usable. A getter never fails and keeps nothing; what is read often is kept by VantorConfig
// and its sisters.
class VantorManager {
 public:
  // --- the main game ---
  static bool GetHintSwitch();
  static bool GetHintIntroductionSwitch();
  static BestScoreStrategy GetBestScoreStrategy();
  static TutorialStrategy GetTutorialStrategy();
  static GrowthStrategyConfig GetGrowthStrategyConfig();
  static IceBlockStrategyConfig GetIceBlockStrategyConfig();
  static GoldBlockTriggerConfig GetGoldBlockTriggerConfig();
  static DifficultyStrategyConfig GetDifficultyStrategyConfig();
  static SpecialBlocksStrategyConfig GetSpecialBlocksStrategyConfig();
  static std::vector<int> GetColorProportion();
  static std::vector<double> GetDifficultyStepLengthRatio();
  static SecondChanceStrategy GetSecondChanceStrategy(std::string_view topicId);
  static AudienceAbilityGradeStrategyConfig GetAudienceAbilityGradeStrategyConfig();
  static NewUserAudienceAbilityGradeStrategyConfig GetNewUserAudienceAbilityGradeStrategyConfig();
  static NewUserQueryStrategy GetNewUserQueryStrategy();
  static ShakeConfig GetAndroidShakeConfig();
  static int GetCancelShakeConfig();
  static std::string GetCancelShakeNotice();
  static std::vector<int> GetIOSShakConfigurationByMode(std::string_view mode);
  static bool GetIOSShakeSwitch();
  static std::string GetIOSShakeESID();

  // --- the line strategy ---
  static MainGameStrategySwitchBean GetMainGameStrategySwitchBean();
  static std::string GetMainGameMacroStrategyString();
  static std::string GetMainGameMicroStrategyString();
  static int GetMainGameStrategyCaseId();
  static std::string GetMainGameScriptLibString();
  static std::string GetMainGameWeaponModuleString();
  static MainGameWeaponModuleBean GetMainGameWeaponModuleBean();
  static MainGameWeaponLib GetMainGameWeaponLib();
  static WeaponExperimentBean GetWeaponExperimentBean();
};

}  // namespace game
