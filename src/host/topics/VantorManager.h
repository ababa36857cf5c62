#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Whole.h"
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
#include "state/records/InterAdsConfig.h"

namespace game {

// Reads the remote configuration: one getter for each topic value, with the default that stands in where the
// host has nothing usable. A getter never fails and keeps nothing; what is read often is kept by VantorConfig
// and its sisters. The getters stand by subject in the files beside this one that end in Topics.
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

  // --- the journey ---
  static JourneyGeneralSettingsVtConfig GetJourneyGeneralSettingsVtConfig();
  static JourneyLevelBaseDifficultyBean GetJourneyLevelBaseDifficultyBean();
  static JourneySingleLvDifficultyBean GetJourneySingleLvDifficultyBean();
  static JourneyMultipleLvDifficultyBean GetJourneyMultipleLvDifficultyBean();
  static FuuuStrategy GetJourneyFuuuStrategy();
  static int GeJourneySpecialBlockStrategyCaseId();
  static JourneySpecialBlockStrategy GetJourneySpecialBlockStrategy();
  static JourneyMultiGamePlayStrategy GeJourneyMultiGamePlayStrategy();
  static MiniGameLvGrowthDifficulty GetJourneyMiniGameContentRescue();

  // --- the daily challenge ---
  static LevelSystemVTConfig GetLevelSystemVTConfig();
  static DCAudienceBaseDifficulty GetDcAudienceBaseDifficulty(std::string_view topicId);
  static DCGoldenBlockStrategy GetDcGoldenBlockStrategy(std::string_view topicId);
  static FuuuStrategy GetFuuuStrategy(std::string_view topicId);
  static DCSingleLevelRhythmControl GetDcSingleLevelRhythmControl();
  static DCSpecialLevelVtConfig GetDcSpecialLevelVtConfig(std::string_view topicId);
  static JourneySpecialBlockStrategy GetDcSpecialBlockStrategy();

  // --- the mini games ---
  static MiniGameListStrategy GetMiniGameListStrategy();
  static Customised_strategy GetCustomised_strategy();
  static Between_difficulty Get3d_between_difficulty();
  static Save_strategy Get3d_save_strategy();
  static New_chapter_difficulty Get3d_chapter_difficulty();
  static MiniGameDifficultyStrategy GetMiniGameCommonDifficulty();
  static LvDifficultCommonAdjust GetMiniGameLvDifficultCommonAdjust();
  static DifficultyFactorStrategyItem GetMiniGameLocalStrategyItem(std::string_view topicId);
  static DifficultyFactorStrategyItem GetWc_chapter_difficulty();
  static DifficultyFactorStrategyItem GetLaser_chapter_difficulty();
  static DifficultyFactorStrategyItem GetSaveCar_chapter_difficulty();
  static DifficultyFactorStrategyItem GetFireFighting_chapter_difficulty();
  static MiniGameLvGrowthDifficulty GetMiniGameLvGrowthDifficulty();
  static MiniGameLvFuuTarget GetMiniGameLvFuuTarget();
  static MiniGameChapterGrowthDifficulty GetMiniGameChapterGrowthDifficulty();
  static FuuTargetAdjustData GetFuuTargetAdjustData();
  static Between_difficulty GetContent_strategy();
  static MacroRewardStrategy GetMacroRewardStrategy();
  static bool GetChapterRewardStrategySwitch();
  static ChapterRewardStrategy GetChapterRewardStrategy();

  // --- ads ---
  static InterAdsConfig GetInterAdsConfig();
  // A plan is a text: "[first day, first chance, last chance, first cap, last cap, days]", with three more
  // numbers for the start of the game.
  static Entrance GetEntrance(std::string_view entranceString);
  static bool IsWaterfallCustomizationOn();
  static std::optional<WaterfallConfig> GetBannerWaterfallConfig() { return {}; }  // banners have no ladder
  static WaterfallConfig GetInterstitialWaterfallConfig();
  static WaterfallConfig GetRewardVideoWaterfallConfig();
  static WaterfallAdId GetWaterfallAdId();
  static WaterfallPreTimesConfig GetWaterfallPreTimesConfig();
  static AcquisitionConfig GetAcquisitionConfig();

  // --- menus and services ---
  static bool IsMenuTypeHaveButton();
  static bool IsHomePageWithBigJourneyBtn();
  static TrafficControlConfig GetResultPageConfig();
  static TimeLimitedRewardConfig GetTimeLimitedRewardConfig();
  static RateAlertStrategy GetRateAlertStrategy();
  static NoConnectionPopupConfig GetNoConnectionPopupConfig();
  static NotificationVTConfig GetNotificationVTConfig();
  static std::string GetBundleDownloadLink();

  // --- values out of JSON that came as text; each has a default for what is missing or unreadable ---
  static std::string GetConfigString(std::string_view jsonString, std::string_view key,
                                     std::string_view defaultValue);
  static int GetConfigInt(std::string_view jsonString, std::string_view key, int defaultValue);
  static double GetConfigDouble(std::string_view jsonString, std::string_view key, double defaultValue);
  static bool GetConfigBoolean(std::string_view jsonString, std::string_view key, bool defaultValue);
  template <class T>
  static T GetConfigBean(std::string_view jsonString) {
    return engine::ReadWhole<T>(jsonString);
  }
  // Out of a file of the installed content.
  static std::string GetStringFromResource(std::string_view key, std::string_view path);
  static std::string GetStringFromMainGameStrategy(std::string_view key);

  // --- what a remote switch said before ---
  static void SaveMiniGameSwitch(const std::string& switchString);
  static void SaveDailyChallengeSwitch(const std::string& switchString);
  static void SaveJourneyVTUnlockData(const JourneyGeneralSettingsVtConfig& vtConfig);
  static void SaveDcVTUnlockData(const LevelSystemVTConfig& levelConfig);
};

}  // namespace game
