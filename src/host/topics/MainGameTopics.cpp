/*
 * Builds typed settings for the main game from the host's topics. A getter typically opens a Topic
 * by its id, starts from a config that may hold preset values, fills it through slash-separated
 * paths and returns it by value. Some numbers are limited or recalculated after the read that
 * fills them, an order that has to stay. Nothing is kept between calls, so a caller who wants to
 * ask only once has to keep the result.
 */
#include <algorithm>

#include "host/PlatformBridge.h"
#include "host/beans/Ability.h"
#include "host/beans/BestScore.h"
#include "host/beans/Difficulty.h"
#include "host/beans/GoldOffer.h"
#include "host/beans/Growth.h"
#include "host/beans/Guide.h"
#include "host/beans/IceBlocks.h"
#include "host/beans/SecondChance.h"
#include "host/beans/SpecialBlocks.h"
#include "host/topics/Topic.h"
#include "host/topics/VantorManager.h"
#include "state/LogHelper.h"

namespace game {

namespace {

// Caps two waits that topics can set: GetTutorialStrategy uses it as it stands,
// GetGoldBlockTriggerConfig times 1000 because its value counts milliseconds.
constexpr int longestPause = 10;  // seconds in which the round waits for itself
const char mainSecondChance[] = "topic-8rpjlaor7";
const char journeySecondChance[] = "topic-8urhpoj3c";

// Strategy can't be deduced from the argument, so the caller names it; the type needs the members
// AbilityFactor and AbilityGrade.
template <class Strategy>
Strategy ReadAbilityGrades(std::string_view topicId) {
  Topic topic(topicId);
  Strategy config;
  topic.Read("ability_factor", config.AbilityFactor);
  topic.Read("ability_grade", config.AbilityGrade);
  return config;
}

}  // namespace

BestScoreStrategy VantorManager::GetBestScoreStrategy() {
  Topic topic("topic-8oxtzugdc");
  BestScoreStrategy config{.Switch = topic.Flag("switch"),
                           .caseId = static_cast<int>(topic.Number("case", 0))};
  topic.Read("roundstart_goal/max_gap_to_target", config.max_gap_to_target);
  topic.Read("roundstart_goal/roundstart_banner_show_place", config.roundstart_banner_show_place);
  return config;
}

TutorialStrategy VantorManager::GetTutorialStrategy() {
  Topic topic("topic-8gaavye75");
  TutorialStrategy config;
  topic.Read("tutorial_version/tutorial_version", config.tutorial_version);
  topic.Read("guide_rhythm/guide_eliminate_show_second", config.guide_rhythm);
  // The bounds are given the field's own type, as std::clamp wants all three alike. The range is 0
  // to 10, so 25 becomes 10. Standing before the early return, the limit also holds for the simple
  // tutorial.
  config.guide_rhythm = std::clamp<decltype(config.guide_rhythm)>(config.guide_rhythm, 0, longestPause);
  // The simple tutorial leaves without asking for a scene list, so a topic that has none for it
  // causes no error in the log.
  if (config.tutorial_version == "simple") return config;
  if (!topic.Read("guide_strategy/guide_scene_list", config.guide_scene_list))
    LogHelper::Log("Vantor TutorialStrategy get GuideSceneList error");
  return config;
}

GrowthStrategyConfig VantorManager::GetGrowthStrategyConfig() {
  Topic topic("topic-8idpl9i1r");
  GrowthStrategyConfig config{.growth_switch = topic.IsOn("switch/growth_switch")};
  // second is copied before its number is set, so the two fallback levels share a theme pair and
  // differ in level alone.
  GrowthLevelConfigTable level{.default_theme_config = {"default", "default"}}, second = level;
  second.level = 2;
  topic.ReadTogether(
      TopicMember{"user_growth_line/experience_level_table",
                  config.GrowthExperienceLevelTable,
                  {.config_table = {{1000, 2000, 4000, 8000, 12000}, {1, 2, 3, 4, 5}},
                   .function_table = {"const", 6000}}},
      TopicMember{"level_config_table/level_config_table", config.GrowthLevelConfigTables, {level, second}});
  return config;
}

IceBlockStrategyConfig VantorManager::GetIceBlockStrategyConfig() {
  Topic topic("topic-8fu9e8567");
  // Any text but "file_config" counts as the new mode. That text is also the fallback, so a topic
  // without a mode leaves the new mode off.
  IceBlockStrategyConfig config{.isNewMode =
                                    topic.Text("strategy_mode/mode", "file_config") != "file_config"};
  // Serves twice: as the fallback of score_list in the group below, and again before the rescaling
  // if the list arrives empty. It has seven entries, like the other fallbacks in that first group.
  std::vector<float> scores{6000, 8000, 10000, 15000, 20000, 50000, 80000};
  (topic / "ice_block_general_strategy")
      .ReadTogether(
          TopicMember{"score_list", config.score_list, scores},
          TopicMember{"ice_number_distribution/ice_num_1", config.ice_num_1, {1, 1, 1, 1, 1, 1, 0.5}},
          TopicMember{"ice_number_distribution/ice_num_2", config.ice_num_2, {0, 0, 0.5, 0.5, 1, 1, 1}},
          TopicMember{"ice_number_distribution/ice_num_3", config.ice_num_3, {0, 0, 0, 0.5, 0.5, 1, 1}},
          TopicMember{"ice_location", config.ice_location, {2, 3, 4, 4, 4, 5, 5}},
          TopicMember{"max_ice_number", config.max_ice_number, {2, 2, 3, 3, 4, 4, 5}},
          TopicMember{"step_gap", config.step_gap, {8, 7, 6, 5, 5, 4, 4}});
  (topic / "ice_block_feature_strategy")
      .ReadTogether(TopicMember{"ice_block_size_ratio",
                                config.ice_block_size_ratio,
                                {{{0.3f, 0.2f, 0.1f, 0.4f}, 0.8f},
                                 {{0.1f, 0.2f, 0.3f, 0.4f}, 0.2f},
                                 {{0.5f, 0.2f, 0.1f, 0.2f}, 0.5f},
                                 {{0.3f, 0.2f, 0.1f, 0.4f}, 0.8f}}},
                    TopicMember{"cycle", config.cycle, {2, 3}});
  topic.Read("ice_block_feature_strategy/first_ice_block_score_ratio", config.first_ice_block_score_ratio);
  topic.Read("ice_block_feature_strategy/score_list_scale_ratio", config.score_list_scale_ratio);

  // The first score moves by one ratio, the distances between the scores by the other, all in single
  // precision.
  if (config.score_list.empty()) config.score_list = scores;
  // first is fixed before the loop because the loop overwrites score_list[0]. With scores 6000 and
  // 8000, a first ratio of 0.5 and a scale ratio of 2, first is 3000; 6000 becomes 3000 + 2 *
  // (3000 - 3000) = 3000, and 8000 becomes 3000 + 2 * (4000 - 3000) = 5000. The list must not be
  // empty here, which the line above sees to.
  float ratio = config.first_ice_block_score_ratio, first = config.score_list[0] * ratio;
  for (float& score : config.score_list)
    score = first + config.score_list_scale_ratio * (score * ratio - first);
  return config;
}

GoldBlockTriggerConfig VantorManager::GetGoldBlockTriggerConfig() {
  Topic topic("topic-8ewa4vwjj");
  GoldBlockTriggerConfig config;
  // Just the two texts below set popup_type; with another one it keeps the value the config
  // started with.
  auto popup = topic.Text("ad_popup/goldblock_popup/popup_type");
  if (popup == "animation_general_with_eliminate")
    config.popup_type = eSpecialGoldDialogType::animation_general_with_eliminate;
  if (popup == "animation_general_without_eliminate")
    config.popup_type = eSpecialGoldDialogType::animation_general_without_eliminate;
  Topic before = topic / "before_ad_strategy", after = topic / "ad_subsequent_reward";
  before.Read("goldblock_pre_animation_time", config.goldblock_pre_animation_time);
  // The range is 0 to 10 * 1000 milliseconds, so 25000 becomes 10000 and -200 becomes 0.
  config.goldblock_pre_animation_time =
      std::clamp(config.goldblock_pre_animation_time, 0, longestPause * 1000);
  before.Read("animation_show", config.animation_show);
  before.Read("block_num_min", config.block_num_min);
  before.Read("popup_num", config.popup_num);
  before.Read("popup_ctr", config.popup_ctr);
  config.goldblock_noAD_animation_switch = topic.IsOn("cancel_ad_strategy/goldblock_noAD_animation_switch");
  after.Read("max_reward_num", config.AdSubsequentReward.max_reward_num);
  after.Read("doubleblast_rate", config.AdSubsequentReward.doubleblast_rate);
  after.Read("second_popup_type", config.AdSubsequentReward.second_popup_type);
  return config;
}

DifficultyStrategyConfig VantorManager::GetDifficultyStrategyConfig() {
  Topic topic("topic-8em15kyvd");
  // mode_switch is on for every text but "old_files_config", which is also the fallback. The 20 is
  // a preset that the read of cycle_step_length below can replace.
  DifficultyStrategyConfig config{
      .mode_switch = topic.Text("mode/mode", "old_files_config") != "old_files_config",
      .cycle_step_length = 20,
      .case_id = topic.CaseId()};

  Topic blocks = topic / "base_block_create_strategy";
  blocks.Read("blank_number_distribution/length_by_step", config.length_by_step);
  blocks.Read("block_size_distribution/cycle_step_length", config.cycle_step_length);
  blocks.Read("block_size_distribution/score_scale_ratio", config.block_size_distribution_score_scale_ratio);
  // Fallback of both size_3 and size_4, so a change here moves both. The fallbacks of the four
  // sizes have 11 entries each.
  std::vector<float> longBlocks{1, 1.2f, 1, 0.666f, 1.5f, 1.7f, 0.666f, 1.5f, 1.7f, 0.666f, 1.666f};
  // The parentheses in std::vector<float>(11, 1) make eleven ones; braces would make a list of the
  // two numbers 11 and 1.
  blocks.ReadTogether(
      TopicMember{"blank_number_distribution/distribution", config.blank_number_distribution, {{3, 3, 3, 3}}},
      TopicMember{"block_size_distribution/distribution_function/size_1", config.size_1,
                  std::vector<float>(11, 1)},
      TopicMember{"block_size_distribution/distribution_function/size_2",
                  config.size_2,
                  {1.2f, 1.2f, 1.2f, 1, 1.2f, 1.2f, 1, 1.2f, 1.2f, 1, 1}},
      TopicMember{"block_size_distribution/distribution_function/size_3", config.size_3, longBlocks},
      TopicMember{"block_size_distribution/distribution_function/size_4", config.size_4, longBlocks},
      TopicMember{"block_size_distribution/step_num_list",
                  config.block_size_distribution_step_num_list,
                  {0, 10, 25, 40, 45, 65, 85, 90, 130, 150}},
      TopicMember{"block_size_distribution/cycle", config.cycle, {11, 11}},
      TopicMember{"block_size_distribution/size_flex_ratio", config.size_flex_ratio, {1, 1, 1, 1}},
      TopicMember{
          "block_size_distribution/large_block_random_ratio", config.large_block_random_ratio, {1, 1}});

  // fit lies inside rows and player inside fit, and a path starts at the level of the Topic it is
  // given to.
  Topic rows = topic / "special_interpose_strategy", fit = rows / "auto_fit_strategy";
  Topic player = fit / "user_level_factor";
  player.Read("minimun_fit_ratio_die", config.minimun_fit_ratio_die);
  player.Read("minimun_fit_ratio_notdie", config.minimun_fit_ratio_notdie);
  player.Read("score_step_length", config.score_step_length);
  fit.Read("function_type/method_type", config.method_type);
  fit.Read("fit_row", config.fit_row);
  fit.Read("fit_row_die", config.fit_row_die);
  fit.Read("fit_row_notdie", config.fit_row_notdie);
  fit.Read("fit_scale_ratio/scale_ratio_die", config.scale_ratio_die);
  fit.Read("fit_scale_ratio/scale_ratio_notdie", config.scale_ratio_notdie);
  rows.Read("auto_fill_height_strategy/score_scale_ratio",
            config.auto_fill_height_strategy_score_scale_ratio);
  // This group takes members from the auto_fit and the auto_fill branch at once, so its paths
  // start at rows and spell out the levels that fit and player stand for above. Keys such as
  // "minimun_fit_ratio_die_separate" and "maxinum_remain_height" are looked up as spelled here.
  rows.ReadTogether(TopicMember{"auto_fit_strategy/user_level_factor/fit_ratio_decline_speed_die",
                                config.fit_ratio_decline_speed_die,
                                {2, 3, 4, 5, 6, 7}},
                    TopicMember{"auto_fit_strategy/user_level_factor/minimun_fit_ratio_die_separate",
                                config.minimun_fit_ratio_die_separate},
                    TopicMember{"auto_fit_strategy/user_level_factor/fit_ratio_decline_speed_notdie",
                                config.fit_ratio_decline_speed_notdie,
                                {5, 6, 7, 8, 9, 10}},
                    TopicMember{"auto_fit_strategy/user_level_factor/minimun_fit_ratio_notdie_separate",
                                config.minimun_fit_ratio_notdie_separate},
                    TopicMember{"auto_fill_height_strategy/strategy/score_list",
                                config.auto_fill_height_strategy_score_list,
                                {0, 80, 500, 1000, 2000}},
                    TopicMember{"auto_fill_height_strategy/strategy/maxinum_remain_height",
                                config.maxinum_remain_height,
                                {8, 7, 6, 5, 4}},
                    TopicMember{"auto_fit_strategy/continuous_fit_strategy", config.ContinuousFitStrategies});
  return config;
}

SpecialBlocksStrategyConfig VantorManager::GetSpecialBlocksStrategyConfig() {
  Topic topic("topic-8dkv1wgs3");
  Topic first = topic / "first_show_time", ratio = topic / "special_block_ratio";
  // new_mode needs exactly the text "new_mode". The ice block and difficulty getters work the
  // other way round and take any text but the old mode's name as new, so an unknown mode is off
  // here and on there.
  SpecialBlocksStrategyConfig config{
      .new_mode = topic.Text("mode/mode") == "new_mode",
      .rule_first_gold_block_rv_chance = first.IsOn("rule_first_gold_block/action/rv_chance", "on")};
  first.Read("rule_first_split_block/when/round_start", config.rule_first_split_block_round_start);
  first.Read("rule_first_split_block/when/step_number", config.rule_first_split_block_step_number);
  first.Read("rule_first_gold_block/when/round_start", config.rule_first_gold_block_round_start);
  first.Read("rule_first_gold_block/when/remain_height", config.rule_first_gold_block_remain_height);
  topic.Read("distribution", config.Distribution);
  // So many blocks rise in no round, and each has a place in a list.
  constexpr int longestStretch = 10'000;
  // Has to follow the read above, which would otherwise overwrite the limited value. 50000 becomes
  // 10000, and a negative length becomes 0.
  config.Distribution.LengthByBlockNum = std::clamp(config.Distribution.LengthByBlockNum, 0, longestStretch);
  ratio.Read("show_gold_when_ad_received", config.ShowGoldWhenADReceived);
  ratio.ReadTogether(
      TopicMember{"split_gold_rainbow_distribution", config.split_gold_rainbow_distribution, {75, 25, 0}},
      TopicMember{"gold_no_disturb_strategy", config.GoldNoDisturbStrategy},
      TopicMember{"special_condition_list", config.SpecialConditions});
  return config;
}

// Five equal proportions, fixed in the code; no topic is asked.
std::vector<int> VantorManager::GetColorProportion() { return {1, 1, 1, 1, 1}; }

std::vector<double> VantorManager::GetDifficultyStepLengthRatio() {
  std::vector<double> ratios;
  Topic("topic-8dv0oy1l8")
      .Read("difficulty_step_length_ratio/difficulty_step_length_ratio", ratios, {1, 1, 1, 1, 1, 1});
  return ratios;
}

// Reads the same members whichever topic it is given, with two exceptions: difficulty_after_revive
// is left alone for mainSecondChance, and CaseId is set for journeySecondChance alone. Both checks
// compare the characters of the ids, not addresses, because topicId is a string_view.
SecondChanceStrategy VantorManager::GetSecondChanceStrategy(std::string_view topicId) {
  Topic topic(topicId);
  SecondChanceStrategy config{.FunctionSwitch = topic.Flag("switch")};
  topic.Read("revive_strategy", config.ReviveStrategy);
  topic.Read("popup_strategy", config.PopupStrategy);
  topic.Read("rivive_reward", config.ReviveReward);
  topic.Read("rv_ctr_strategy", config.ReviveRvCtrStrategy);
  if (topicId != mainSecondChance) topic.Read("difficulty_after_revive", config.DifficultyAfterRevive);
  if (topicId == journeySecondChance) config.CaseId = topic.CaseId();
  return config;
}

// Shares ReadAbilityGrades with the getter below; a member read there has to exist in both result
// types.
AudienceAbilityGradeStrategyConfig VantorManager::GetAudienceAbilityGradeStrategyConfig() {
  return ReadAbilityGrades<AudienceAbilityGradeStrategyConfig>("topic-8k996hkn3");
}
NewUserAudienceAbilityGradeStrategyConfig VantorManager::GetNewUserAudienceAbilityGradeStrategyConfig() {
  return ReadAbilityGrades<NewUserAudienceAbilityGradeStrategyConfig>("topic-8nwk9m40s");
}

}  // namespace game
