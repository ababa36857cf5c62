/*
 * Holds the settings of the journey, a map of levels with goals, as several roots: general
 * settings, the rows of a level, hardness of single levels, hardness across the map, golden blocks
 * and mini games. Each root is built from small structs declared above it, innermost first, since
 * a member held by value needs its complete type. Hardness is spread over three roots: base odds
 * in JourneyLevelBaseDifficultyBean, targets across the map in JourneyMultipleLvDifficultyBean,
 * and additions for certain levels in JourneySingleLvDifficultyBean.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// For players who leave the map unplayed: after how many sessions the game stops opening it, and for how
// long.
struct JourneyColdStartEnterDislikeConfig {
  int SessionsNotPlayed = 0;
  int SessionsNotEnterCd = 0;
  Fields(As(SessionsNotPlayed, "sessions_not_played"), As(SessionsNotEnterCd, "sessions_not_enter_cd"))
};

struct JourneySetting {
  // Starts as "off" and not as an empty string, so an unset setting still has a readable value.
  std::string ColdstartEnterMap = "off";
  // Empty is not the same as present with both counts at 0, so test it before use.
  std::optional<JourneyColdStartEnterDislikeConfig> ColdStartEnterDislikeConfig;
  std::string EventsUnlockMode = "absolute_time";
  Fields(As(ColdstartEnterMap, "coldstart_enter_map"),
         As(ColdStartEnterDislikeConfig, "coldstart_enter_dislike_config"),
         As(EventsUnlockMode, "events_unlock_mode"))
};

// Three places start on, and only quitting a level starts off. replay already has its data name
// and needs no As.
struct JourneyInterstitialShowPlace {
  std::string replay = "on";
  std::string LevelFailed = "on";
  std::string LevelPass = "on";
  std::string LevelQuit = "off";
  Fields(replay, As(LevelFailed, "level_failed"), As(LevelPass, "level_pass"), As(LevelQuit, "level_quit"))
};

// An unset strategy is not a switched-off one: it holds level 2, a cooldown of 60 and three places
// turned on.
struct JourneyInterstitialStrategy {
  int first_show_level = 2;
  int cooldown_time = 60;
  JourneyInterstitialShowPlace show_chances;
  Fields(first_show_level, cooldown_time, show_chances)
};

// Adds one step of nesting, so the data has interstitial_strategy inside Interstitial.
struct JourneyInterstitialStrategyBean {
  JourneyInterstitialStrategy InterstitialStrategy;
  Fields(As(InterstitialStrategy, "interstitial_strategy"))
};

// When the journey opens, and how it behaves.
struct JourneyGeneralSettingsVtConfig {
  // False by default. The round count and best score below start at 0, which as lower bounds would
  // hold nobody back, so this switch is what keeps an unset journey closed.
  bool events_switch = false;
  int main_game_round_count = 0;
  int main_game_bestscore = 0;
  int LtSession = 0;
  int ActiveDay = 0;
  game::JourneySetting JourneySetting;
  JourneyInterstitialStrategyBean Interstitial;
  int CaseId = 0;
  Fields(events_switch, main_game_round_count, main_game_bestscore, LtSession, ActiveDay, JourneySetting,
         Interstitial, CaseId)
};

struct JourneyBaseDifficulty {
  float LvFit1Prob = 0;
  float LvFit2Prob = 0;
  float LvMarginProb = 0;
  // Starts empty while the numbers above start at 0, so check its size before using an index.
  std::vector<float> LvBlockWt;
  Fields(As(LvFit1Prob, "lv_fit1_prob"), As(LvFit2Prob, "lv_fit2_prob"), As(LvMarginProb, "lv_margin_prob"),
         As(LvBlockWt, "lv_block_wt"))
};

// One shape serves all the kinds of target in JourneyTargetTypePara, so a member added here is
// added for each of them.
struct JourneyTargetTypeParaItem {
  std::vector<float> LengthWeight;
  int ExistMax = 0;
  float GenerateProb = 0;
  int FuuuControlGap = 0;
  Fields(As(LengthWeight, "length_wt"), As(ExistMax, "exist_max"), As(GenerateProb, "generate_prob"),
         As(FuuuControlGap, "fuuu_control_gap"))
};

// Each kind is a member and not a list entry, so a level can set several at once. A new kind needs
// a member here and an entry in Fields.
struct JourneyTargetTypePara {
  JourneyTargetTypeParaItem Gem;
  JourneyTargetTypeParaItem Ice;
  JourneyTargetTypeParaItem Score;
  JourneyTargetTypeParaItem Line;
  JourneyTargetTypeParaItem Stone;
  Fields(As(Gem, "gem"), As(Ice, "ice"), As(Score, "score"), As(Line, "line"), As(Stone, "stone"))
};

struct LvBaseDifficulty {
  float TargetCountAdjust = 0;
  JourneyBaseDifficulty BaseDifficultyConfig;
  JourneyTargetTypePara TargetConfig;
  Fields(As(TargetCountAdjust, "target_count_adjust"), As(BaseDifficultyConfig, "base_difficulty_config"),
         As(TargetConfig, "target_config"))
};

// The rows of a journey level.
struct JourneyLevelBaseDifficultyBean {
  // The prefix keeps the type reachable, since the member of the same name hides it in this scope.
  game::LvBaseDifficulty LvBaseDifficulty;
  int LvConfigVersion = 0;
  int CaseId = 0;
  Fields(LvBaseDifficulty, LvConfigVersion, CaseId)
};

// Nothing in the struct ties the lengths of the two lists together, so check both before using a
// shared index.
struct SpecialFuuuTargetAdjustAddItem {
  std::vector<int> LevelId;
  std::vector<int> FuuuTargetAdjustAdd;
  Fields(As(LevelId, "lv_id"), As(FuuuTargetAdjustAdd, "fuuu_target_adjust_add"))
};

// Both groups have the same shape, so the same code can handle either one.
struct SpecialFuuuTargetAdjustAdd {
  SpecialFuuuTargetAdjustAddItem Easy;
  SpecialFuuuTargetAdjustAddItem SuperHard;
  Fields(As(Easy, "easy"), As(SuperHard, "super_hard"))
};

struct SingleLvControlBean {
  // Signed whole numbers, so an addition can lower a target as well as raise it. Unlike the
  // special ones, these come without a list of level ids.
  std::vector<int> BaseFuuuTargetAdjustAdd;
  game::SpecialFuuuTargetAdjustAdd SpecialFuuuTargetAdjustAdd;
  Fields(As(BaseFuuuTargetAdjustAdd, "base_fuuu_target_adjust_add"),
         As(SpecialFuuuTargetAdjustAdd, "special_fuuu_target_adjust_add"))
};

// Easier and harder levels along the map.
struct JourneySingleLvDifficultyBean {
  SingleLvControlBean SingleLvControl;
  int CaseId = 0;
  Fields(SingleLvControl, CaseId)
};

// There are three lists for the three map lengths, so an index that is valid in one may lie past
// the end of another.
struct MacroControl {
  std::vector<int> LvFuuuTarget1;
  std::vector<int> LvFuuuTarget2;
  std::vector<int> LvFuuuTarget3;
  Fields(As(LvFuuuTarget1, "lv_fuuu_target_1"), As(LvFuuuTarget2, "lv_fuuu_target_2"),
         As(LvFuuuTarget3, "lv_fuuu_target_3"))
};

// One threshold with a list of additions, where Continue_win_strategy of the daily challenge has a
// single value.
struct MicroControlContinuePass {
  int ContinuePassTimes = 0;
  std::vector<int> ContinuePassFuuuTargetAdjustAdd;
  Fields(As(ContinuePassTimes, "continue_pass_times"),
         As(ContinuePassFuuuTargetAdjustAdd, "continue_pass_fuuu_target_adjust_add"))
};

// A separate type from the one for passes, so the two thresholds and their additions are set
// independently.
struct MicroControlContinueFail {
  int ContinueFailTimes = 0;
  std::vector<int> ContinueFailFuuuTargetAdjustAdd;
  Fields(As(ContinueFailTimes, "continue_fail_times"),
         As(ContinueFailFuuuTargetAdjustAdd, "continue_fail_fuuu_target_adjust_add"))
};

struct MicroControl {
  MicroControlContinuePass ContinuePass;
  MicroControlContinueFail ContinueFail;
  Fields(As(ContinuePass, "continue_pass"), As(ContinueFail, "continue_fail"))
};

// The hardness of each level on maps of 20, 40 and 60, and how it gives way after wins and losses.
struct JourneyMultipleLvDifficultyBean {
  // Both members below share a name with their type and therefore need the prefix.
  game::MacroControl MacroControl;
  game::MicroControl MicroControl;
  int CaseId = 0;
  Fields(MacroControl, MicroControl, CaseId)
};

struct FragmentDifficultyAfterGoldenBlock {
  float AvailableProbability = 0;
  // Signed, so the adjustment can go either way; 0 changes nothing when added.
  int FragmentCdAdj = 0;
  Fields(As(AvailableProbability, "available_probability"), As(FragmentCdAdj, "fragment_cd_adj"))
};

// Holds a single member, which gives the data a step named fragment between the outer block and
// its two numbers.
struct JourneyDifficultyAfterGoldenBlock {
  FragmentDifficultyAfterGoldenBlock Fragment;
  Fields(As(Fragment, "fragment"))
};

struct JourneyGoldenBlockStrategy {
  std::vector<float> AvailableCollectionProgress;
  // A list here, while the member of the same name in JourneyTargetTypeParaItem is a single float.
  // Both are called generate_prob in the data.
  std::vector<float> GenerateProb;
  int BlockInterval = 0;
  // Starts at 0, which as an upper limit allows no golden blocks until the data raises it.
  int MaxNum = 0;
  Fields(As(AvailableCollectionProgress, "available_collection_progress"), As(GenerateProb, "generate_prob"),
         As(BlockInterval, "block_interval"), As(MaxNum, "max_num"))
};

// Golden blocks in levels with a goal.
struct JourneySpecialBlockStrategy {
  JourneyDifficultyAfterGoldenBlock DifficultyAfterGoldenBlock;
  // Its data name is golden_block_fit, which cannot be guessed from the member.
  JourneyGoldenBlockStrategy GoldenBlockStrategy;
  Fields(As(DifficultyAfterGoldenBlock, "difficulty_after_golden_block"),
         As(GoldenBlockStrategy, "golden_block_fit"))
};

struct JourneyMiniGameUnlockedType {
  std::vector<std::string> MiniGameType;
  Fields(As(MiniGameType, "minigame_type"))
};

struct JourneyGameTypeIntervalCycleItem {
  std::string Type;
  int Count = 0;
  Fields(As(Type, "type"), As(Count, "count"))
};

struct JourneyMiniGameShowStrategy {
  int FirstShowEvents = 1;
  int FirstShowAfterLevel = 0;
  std::vector<int> LevelInterval;
  // A list keeps its entries in order and lets the same type appear more than once.
  std::vector<JourneyGameTypeIntervalCycleItem> GameTypeIntervalCycle;
  Fields(As(FirstShowEvents, "first_show_events"), As(FirstShowAfterLevel, "first_show_after_level"),
         As(LevelInterval, "level_interval"), As(GameTypeIntervalCycle, "game_type_interval_cycle"))
};

struct JourneyGeneralPlayStrategy {
  // This and RewardVideoToSkip are independent switches, both false by default.
  bool SkippAble = false;
  bool RewardVideoToSkip = false;
  // The odd spelling is part of the data name round_to_skip_slidle too. The member can be renamed
  // freely, but the string must stay as the data has it.
  int RoundToSkipSlidle = 0;
  int RoundToSkipRescue = 0;
  Fields(As(SkippAble, "skippable"), As(RewardVideoToSkip, "reward_video_to_skip"),
         As(RoundToSkipSlidle, "round_to_skip_slidle"), As(RoundToSkipRescue, "round_to_skip_rescue"))
};

// Both numbers start at 1, not at 0 as most counts in the journey settings do.
struct LevelOrderStrategy {
  int StartLevel = 1;
  int LevelCd = 1;
  Fields(As(StartLevel, "start_level"), As(LevelCd, "level_cd"))
};

// Mini games between the levels of the journey.
struct JourneyMultiGamePlayStrategy {
  // False by default, so a config that sets only the blocks below still has its mini games
  // switched off.
  bool MiniGameSwitch = false;
  JourneyMiniGameUnlockedType MiniGameUnlockedType;
  JourneyMiniGameShowStrategy MiniGameShowStrategy;
  JourneyGeneralPlayStrategy GeneralPlayStrategy;
  game::LevelOrderStrategy LevelOrderStrategy;
  Fields(MiniGameSwitch, MiniGameUnlockedType, MiniGameShowStrategy, GeneralPlayStrategy, LevelOrderStrategy)
};

}  // namespace game
