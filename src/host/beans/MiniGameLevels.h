/*
 * Describes how hard the mini games are and how that changes by level and chapter. These structs
 * hold data only and compute nothing. The base strategy gives times, speeds and block
 * distributions for a game_mode, and the adjust structs stand beside it with factors, ratios and
 * limits. The parts nest by value or in lists, so a default built object is complete: its lists
 * are empty and its numbers have the defaults written here.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

struct RangeItem {
  std::vector<int> row_between_bridge;
  float upward_speed = 0;
  Fields(row_between_bridge, upward_speed)
};

struct Upward_speed_strategyItem {
  // Nothing here makes time_progress and range equally long, so an index taken from one must be
  // checked against the other.
  std::vector<float> time_progress;
  std::vector<RangeItem> range;
  Fields(time_progress, range)
};

struct Distribution_strategyItem {
  std::vector<float> time_progress;
  std::vector<float> distribution;
  Fields(time_progress, distribution)
};

struct Special_block_strategyItem {
  // The type is free text and each entry has its own distributions over time, so two block types
  // can follow different time steps.
  std::string special_block_type;
  std::vector<Distribution_strategyItem> distribution_strategy;
  Fields(special_block_type, distribution_strategy)
};

struct DifficultyFactorStrategyItem {
  std::string game_mode;
  // An entry without a countdown still gets 60, while the other times here fall back to 0.
  int countdown_time = 60;
  float bob_walking_time = 0;
  float bob_hp_time = 0;
  int initial_position = 0;
  float recover_hp_time = 0;
  std::vector<Upward_speed_strategyItem> upward_speed_strategy;
  std::vector<Special_block_strategyItem> special_block_strategy;
  Fields(game_mode, countdown_time, bob_walking_time, bob_hp_time, initial_position, recover_hp_time,
         upward_speed_strategy, special_block_strategy)
};

// The lever mini games: how fast everything moves, and what stands in the way.
struct MiniGameDifficultyStrategy {
  // A list searched by game_mode, not a map: it may be empty, and nothing here prevents two
  // entries for the same mode.
  std::vector<DifficultyFactorStrategyItem> difficulty_factor_strategy_base;
  Fields(difficulty_factor_strategy_base)
};

struct Difficulty_adjustItem {
  // All six values begin at 1, which changes nothing when used as a factor: 60 * 1 stays 60. A
  // default of 0 would wipe the value out.
  float bob_walking_time_adjust = 1;
  float bob_hp_time_adjust = 1;
  float upward_speed_adjust = 1;
  float distribution_adjust = 1;
  float recover_hp_time_adjust = 1;
  float countdown_time_adjust = 1;
  Fields(bob_walking_time_adjust, bob_hp_time_adjust, upward_speed_adjust, distribution_adjust,
         recover_hp_time_adjust, countdown_time_adjust)
};

struct ActionItem {
  std::string game_mode;
  // Held by value, so an action that names only its mode still has a full set of ones.
  Difficulty_adjustItem difficulty_adjust;
  Fields(game_mode, difficulty_adjust)
};

struct LvDifficultCommonAdjust {
  std::vector<ActionItem> action;
  Fields(action)
};

struct Lv_num_strategyItem {
  // Taken together the defaults describe a single level that never becomes more: start at 1, add
  // 0, stop at 1.
  int lv_num_initi = 1;
  int lv_num_add = 0;
  int lv_num_max = 1;
  Fields(lv_num_initi, lv_num_add, lv_num_max)
};

struct Time_factor_strategy_lv_adjustItem {
  std::vector<float> countdown_time_ratio;
  // The countdown and the walking time have an upper limit, the two hp times below a lower one. An
  // upper limit left at its default is 0, not "no limit".
  int countdown_max = 0;
  std::vector<float> bob_walking_time_ratio;
  float bob_walking_time_max = 0;
  std::vector<float> bob_hp_time_ratio;
  float bob_hp_time_min = 0;
  // Spelled radio here and in the chapter version; the member and its place in Fields must keep
  // the same spelling.
  std::vector<float> recover_hp_time_radio;
  float recover_hp_time_min = 0;
  Fields(countdown_time_ratio, countdown_max, bob_walking_time_ratio, bob_walking_time_max, bob_hp_time_ratio,
         bob_hp_time_min, recover_hp_time_radio, recover_hp_time_min)
};

struct Upward_speed_strategy_lv_adjustItem {
  std::vector<float> upward_speed_ratio;
  float upward_speed_max = 0;
  Fields(upward_speed_ratio, upward_speed_max)
};

struct Special_block_strategy_lv_adjustItem {
  std::vector<float> distribution_ratio;
  float distribution_max = 0;
  Fields(distribution_ratio, distribution_max)
};

struct Game_mode_lv_adjustItem {
  std::string game_mode;
  Upward_speed_strategy_lv_adjustItem upward_speed_strategy_lv_adjust;
  Special_block_strategy_lv_adjustItem special_block_strategy_lv_adjust;
  Fields(game_mode, upward_speed_strategy_lv_adjust, special_block_strategy_lv_adjust)
};

struct MiniGameLvGrowthDifficulty {
  Lv_num_strategyItem lv_num_strategy;
  // The times are shared by all modes, while speed and block distribution are adjusted for each
  // mode in the list below.
  Time_factor_strategy_lv_adjustItem time_factor_strategy_lv_adjust;
  std::vector<Game_mode_lv_adjustItem> game_mode_lv_adjust;
  Fields(lv_num_strategy, time_factor_strategy_lv_adjust, game_mode_lv_adjust)
};

struct MiniGameLvFuuTarget {
  // The number is part of the member's name, so a number known only at run time needs a switch or
  // a table to reach its list: 3 leads to lv_fuuu_target_3, 10 to lv_fuuu_target_10, and 2 or 11
  // to none.
  std::vector<int> lv_fuuu_target_3;
  std::vector<int> lv_fuuu_target_4;
  std::vector<int> lv_fuuu_target_5;
  std::vector<int> lv_fuuu_target_6;
  std::vector<int> lv_fuuu_target_7;
  std::vector<int> lv_fuuu_target_8;
  std::vector<int> lv_fuuu_target_9;
  std::vector<int> lv_fuuu_target_10;
  Fields(lv_fuuu_target_3, lv_fuuu_target_4, lv_fuuu_target_5, lv_fuuu_target_6, lv_fuuu_target_7,
         lv_fuuu_target_8, lv_fuuu_target_9, lv_fuuu_target_10)
};

// Has the shape of the level version but other defaults, and its walking maximum and recover
// minimum are int where the level version has float. A limit of 25.5 converted to int would become
// 25.
struct Time_factor_strategy_chapter_adjustItem {
  std::vector<float> countdown_time_ratio;
  int countdown_max = 90;
  std::vector<float> bob_walking_time_ratio;
  int bob_walking_time_max = 25;
  std::vector<float> bob_hp_time_ratio;
  float bob_hp_time_min = 0;
  std::vector<float> recover_hp_time_radio;
  int recover_hp_time_min = 0;
  Fields(countdown_time_ratio, countdown_max, bob_walking_time_ratio, bob_walking_time_max, bob_hp_time_ratio,
         bob_hp_time_min, recover_hp_time_radio, recover_hp_time_min)
};

struct Upward_speed_strategy_chapter_adjustItem {
  std::vector<float> upward_speed_ratio;
  // Unlike the level version, whose maximum starts at 0, this one leaves room for speed even when
  // no limit is given.
  float upward_speed_max = 0.55f;
  Fields(upward_speed_ratio, upward_speed_max)
};

struct Special_block_strategy_chapter_adjustItem {
  std::vector<float> distribution_ratio;
  float distribution_max = 0.5f;
  Fields(distribution_ratio, distribution_max)
};

struct Game_mode_chapter_adjustItem {
  std::string game_mode;
  Upward_speed_strategy_chapter_adjustItem upward_speed_strategy_chapter_adjust;
  Special_block_strategy_chapter_adjustItem special_block_strategy_chapter_adjust;
  Fields(game_mode, upward_speed_strategy_chapter_adjust, special_block_strategy_chapter_adjust)
};

struct MiniGameChapterGrowthDifficulty {
  Time_factor_strategy_chapter_adjustItem time_factor_strategy_chapter_adjust;
  std::vector<Game_mode_chapter_adjustItem> game_mode_chapter_adjust;
  Fields(time_factor_strategy_chapter_adjust, game_mode_chapter_adjust)
};

struct Special_fuuu_target_adjust_addItem {
  // One entry can name several levels; the base list in FuuTargetAdjustData names none.
  std::vector<int> lv_id;
  std::vector<int> fuuu_target_adjust_overwrite;
  Fields(lv_id, fuuu_target_adjust_overwrite)
};

struct FuuTargetAdjustData {
  std::vector<int> base_fuuu_target_adjust_add;
  std::vector<Special_fuuu_target_adjust_addItem> special_fuuu_target_adjust_add;
  Fields(base_fuuu_target_adjust_add, special_fuuu_target_adjust_add)
};

struct Between_difficulty {
  std::vector<std::vector<int>> rhythm_list;
  // Has one level of nesting less than rhythm_list, so a weight can belong to a whole rhythm but
  // not to a number inside it.
  std::vector<int> rhythm_weight;
  Fields(rhythm_list, rhythm_weight)
};

struct SaveContinue_die_strategy {
  int continue_die_times = 0;
  int nextRound_difficulty = 0;
  Fields(continue_die_times, nextRound_difficulty)
};

struct Save_strategy {
  SaveContinue_die_strategy continue_die_strategy;
  Fields(continue_die_strategy)
};

// Single numbers instead of ratios and lists. Each one left out is 0, total_time too, unlike the
// 60 of countdown_time above.
struct Chapter_difficulty {
  float walking_time = 0;
  int goal_lines = 0;
  int total_time = 0;
  float hp_time = 0;
  float recover_hp_time = 0;
  Fields(walking_time, goal_lines, total_time, hp_time, recover_hp_time)
};

struct New_chapter_difficulty {
  std::string difficulty_name;
  Chapter_difficulty chapter_difficulty;
  Fields(difficulty_name, chapter_difficulty)
};

}  // namespace game
