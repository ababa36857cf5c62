#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

// The records, each in a header of its own subject (host/beans): whoever looks into one includes it.
struct AcquisitionConfig;
struct Audience_base_difficulty_listItem;
struct AudienceAbilityGradeStrategyConfig;
struct BestScoreStrategy;
struct Between_difficulty;
struct ChapterRewardStrategy;
struct Customised_strategy;
struct DCAudienceBaseDifficulty;
struct DCGoldenBlockStrategy;
struct DCSingleLevelRhythmControl;
struct DCSpecialLevelVtConfig;
struct DifficultyFactorStrategyItem;
struct DifficultyStrategyConfig;
struct Entrance;
struct FuuTargetAdjustData;
struct FuuuStrategy;
struct GoldBlockTriggerConfig;
struct GrowthLevelConfigTable;
struct GrowthStrategyConfig;
struct IceBlockStrategyConfig;
struct InterAdsConfig;
struct JourneyGeneralSettingsVtConfig;
struct JourneyLevelBaseDifficultyBean;
struct JourneyMultiGamePlayStrategy;
struct JourneyMultipleLvDifficultyBean;
struct JourneySingleLvDifficultyBean;
struct JourneySpecialBlockStrategy;
struct LevelSystemVTConfig;
struct LvDifficultCommonAdjust;
struct MacroRewardStrategy;
struct MainGameStrategySwitchBean;
struct MainGameWeaponLib;
struct MainGameWeaponModuleBean;
struct MainGameWeaponModuleConfig;
struct MiniGameChapterGrowthDifficulty;
struct MiniGameDifficultyStrategy;
struct MiniGameListStrategy;
struct MiniGameLvFuuTarget;
struct MiniGameLvGrowthDifficulty;
struct New_chapter_difficulty;
struct NewUserAudienceAbilityGradeStrategyConfig;
struct NewUserQueryStrategy;
struct NoConnectionPopupConfig;
struct NotificationVTConfig;
struct RateAlertStrategy;
struct Save_strategy;
struct SecondChanceStrategy;
struct ShakeConfig;
struct SpecialBlocksStrategyConfig;
struct TimeLimitedRewardConfig;
struct TrafficControlConfig;
struct TutorialStrategy;
struct WaterfallAdId;
struct WaterfallConfig;
struct WaterfallPreTimesConfig;
struct WeaponExperimentBean;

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
  static MiniGameDifficultyStrategy GetNoMiniGameDifficulty();  // built in
  static LvDifficultCommonAdjust GetMiniGameLvDifficultCommonAdjust();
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

  // --- what a remote switch said before ---
  static void SaveMiniGameSwitch(const std::string& switchString);
  static void SaveDailyChallengeSwitch(const std::string& switchString);
  static void SaveJourneyVTUnlockData(const JourneyGeneralSettingsVtConfig& vtConfig);
  static void SaveDcVTUnlockData(const LevelSystemVTConfig& levelConfig);
};

}  // namespace game
