/*
 * Reads the mini games' settings: the list with its chapter rewards, the 3D blocks and the lever
 * games. Many getters fetch one member of a topic and return it whole; the 3D ones bring fallback
 * numbers of their own. GetMiniGameListStrategy stands apart, since it also passes what it reads
 * on to the platform and to MiniGameProgress.
 */
#include "host/PlatformBridge.h"
#include "host/beans/MiniGameLevels.h"
#include "host/beans/MiniGameList.h"
#include "host/topics/Topic.h"
#include "host/topics/VantorManager.h"
#include "state/LogHelper.h"
#include "state/player/MiniGameProgress.h"

namespace game {

// --- the list ---

MiniGameListStrategy VantorManager::GetMiniGameListStrategy() {
  Topic topic("topic-8i8anz65e");
  MiniGameListStrategy strategy{
      .function_switch = topic.Text("switch/function_switch", "off"),
      .replay_completed_chapter_switch = topic.Text("switch/replay_completed_chapter_switch", "off")};
  // The save gets the text as it came, while the platform gets true only for exactly "on". So each
  // call of this getter has effects beyond its result.
  SaveMiniGameSwitch(strategy.function_switch);
  PlatformBridge::SetMiniGameSwitch(strategy.function_switch == "on");

  Topic ads = topic / "minigames_interstitial_strategy" / "interstitial_strategy";
  auto& interstitials = strategy.minigames_interstitial_strategy;
  ads.Read("cooldown_time", interstitials.cooldown_time);
  interstitials.minigame_finish = ads.IsOn("show_chances/minigame_finish");
  interstitials.quit_button = ads.IsOn("show_chances/quit_button");
  topic.Read("chapter_notice_unlock", strategy.chapter_notice_unlock);
  topic.Read("whatsnew_popup", strategy.whatsnew_popup);

  // Has to come after chapter_notice_unlock has been read, as unit_type is part of it.
  MiniGameProgress::CountIn(strategy.chapter_notice_unlock.unit_type);
  return strategy;
}

Customised_strategy VantorManager::GetCustomised_strategy() {
  // Same topic as the list, but read without the effects GetMiniGameListStrategy has.
  return Topic("topic-8i8anz65e").Whole<Customised_strategy>("customised_strategy");
}

bool VantorManager::GetChapterRewardStrategySwitch() { return Topic("topic-8v0ff885i").Flag("switch"); }
ChapterRewardStrategy VantorManager::GetChapterRewardStrategy() {
  return Topic("topic-8v0ff885i").Whole<ChapterRewardStrategy>("reward_info");
}
MacroRewardStrategy VantorManager::GetMacroRewardStrategy() {
  return Topic("topic-8v0ff885i").Whole<MacroRewardStrategy>("macro_reward_strategy");
}

// --- 3D blocks ---

Between_difficulty VantorManager::Get3d_between_difficulty() {
  Topic topic("topic-8mptkc2oa");
  Between_difficulty difficulty;
  topic.Read("between_difficulty/rhythm_list", difficulty.rhythm_list, {{1, 2, 3, 4}});
  topic.Read("between_difficulty/rhythm_weight", difficulty.rhythm_weight, {100});
  return difficulty;
}

Save_strategy VantorManager::Get3d_save_strategy() {
  Topic topic("topic-8mptkc2oa");
  // The presets 2 and 1 are put in before the two reads, which can replace them one at a time.
  Save_strategy strategy{{.continue_die_times = 2, .nextRound_difficulty = 1}};
  topic.Read("save_strategy/continue_die_strategy/continue_die_times",
             strategy.continue_die_strategy.continue_die_times);
  topic.Read("save_strategy/continue_die_strategy/nextRound_difficulty",
             strategy.continue_die_strategy.nextRound_difficulty);
  return strategy;
}

New_chapter_difficulty VantorManager::Get3d_chapter_difficulty() {
  Topic topic("topic-8mptkc2oa");
  // difficulty_name is passed as a text although its fallback is made of digits; the 12 and the 60
  // are presets for the reads below.
  New_chapter_difficulty difficulty{topic.Text("new_chapter_difficulty/difficulty_name", "30001"),
                                    {.goal_lines = 12, .total_time = 60}};
  topic.Read("new_chapter_difficulty/chapter_difficulty/goal_lines",
             difficulty.chapter_difficulty.goal_lines);
  topic.Read("new_chapter_difficulty/chapter_difficulty/total_time",
             difficulty.chapter_difficulty.total_time);
  return difficulty;
}

// --- the lever games ---

MiniGameDifficultyStrategy VantorManager::GetMiniGameCommonDifficulty() {
  MiniGameDifficultyStrategy strategy;
  // The result is returned even when the read fails; the log entry is the only sign of it.
  if (!Topic("topic-8uja377u8").Read("lv_difficulty_common_base", strategy))
    LogHelper::Log("Vantor TutorialStrategy get MiniGame DifficultyFactorStrategyItem error");
  return strategy;
}
// Gives the type's starting values without asking a topic, in the same type as
// GetMiniGameCommonDifficulty, so one can stand in for the other.
MiniGameDifficultyStrategy VantorManager::GetNoMiniGameDifficulty() { return {}; }
LvDifficultCommonAdjust VantorManager::GetMiniGameLvDifficultCommonAdjust() {
  return Topic("topic-8uja377u8").Whole<LvDifficultCommonAdjust>("lv_difficulty_common_adjust");
}

MiniGameLvGrowthDifficulty VantorManager::GetMiniGameLvGrowthDifficulty() {
  return Topic("topic-8ujbo7629").Whole<MiniGameLvGrowthDifficulty>("lv_growth_base");
}
MiniGameLvFuuTarget VantorManager::GetMiniGameLvFuuTarget() {
  return Topic("topic-8ujbo7629").Whole<MiniGameLvFuuTarget>("lv_growth_adjust");
}
MiniGameChapterGrowthDifficulty VantorManager::GetMiniGameChapterGrowthDifficulty() {
  return Topic("topic-8ukotcera").Whole<MiniGameChapterGrowthDifficulty>("chapter_growth_base");
}
FuuTargetAdjustData VantorManager::GetFuuTargetAdjustData() {
  return Topic("topic-8ukp3qchb").Whole<FuuTargetAdjustData>("single_lv_control");
}
Between_difficulty VantorManager::GetContent_strategy() {
  // The path goes one level into content_strategy. The result has the same type as that of
  // Get3d_between_difficulty, but comes from another topic and brings no fallbacks.
  return Topic("topic-8ukp3qchb").Whole<Between_difficulty>("content_strategy/single_lv_rhythm");
}

}  // namespace game
