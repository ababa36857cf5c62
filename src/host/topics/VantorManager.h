#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace game {

// The records, each in a header of its own subject (host/beans): whoever looks into one includes it.
struct Audience_base_difficulty_listItem;
struct Between_difficulty;
struct ChapterRewardStrategy;
struct Customised_strategy;
struct DCAudienceBaseDifficulty;
struct DCGoldenBlockStrategy;
struct DCSingleLevelRhythmControl;
struct DCSpecialLevelVtConfig;
struct DifficultyFactorStrategyItem;
struct FuuTargetAdjustData;
struct FuuuStrategy;
struct JourneyGeneralSettingsVtConfig;
struct JourneyLevelBaseDifficultyBean;
struct JourneyMultiGamePlayStrategy;
struct JourneyMultipleLvDifficultyBean;
struct JourneySingleLvDifficultyBean;
struct JourneySpecialBlockStrategy;
struct LevelSystemVTConfig;
struct LvDifficultCommonAdjust;
struct MacroRewardStrategy;
struct MiniGameChapterGrowthDifficulty;
struct MiniGameDifficultyStrategy;
struct MiniGameListStrategy;
struct MiniGameLvFuuTarget;
struct MiniGameLvGrowthDifficulty;
struct New_chapter_difficulty;
struct Save_strategy;

// Reads the remote configuration: one getter for each topic value, with the default that stands in where the
// host has nothing usable. A getter never fails and keeps nothing; what is read often is kept by VantorConfig
// and its sisters. The getters stand by subject in the files beside this one that end in Topics.
class VantorManager {
 public:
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

  // --- what a remote switch said before ---
  static void SaveMiniGameSwitch(const std::string& switchString);
  static void SaveDailyChallengeSwitch(const std::string& switchString);
  static void SaveJourneyVTUnlockData(const JourneyGeneralSettingsVtConfig& vtConfig);
  static void SaveDcVTUnlockData(const LevelSystemVTConfig& levelConfig);
};

}  // namespace game
