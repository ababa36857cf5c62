#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// How many special blocks there are for each stretch of blocks.
struct SpecialBlockDistribution {
  int CountPerLength = 5;
  std::vector<std::vector<int>> Distribution;
  int LengthByBlockNum = 200;
  std::vector<float> GoldBlockInsertWhenDie;
  int GoldBlockInsertWhenDieInterval = 200;
  Fields(As(CountPerLength, "count_per_length"), As(Distribution, "distribution"),
         As(LengthByBlockNum, "length_by_block_num"),
         As(GoldBlockInsertWhenDie, "gold_block_insert_when_die"),
         As(GoldBlockInsertWhenDieInterval, "gold_block_insert_when_die_interval"))
};

struct GoldNoDisturbCurStrategy {
  std::vector<float> current_score_by_bestscore_ratio;
  float gold_distribution_ratio = 1;
  Fields(current_score_by_bestscore_ratio, gold_distribution_ratio)
};

// Spares players who keep refusing the gold-block video: they see fewer gold blocks for a while.
struct GoldNoDisturbStrategy {
  int gold_ads_no_click_num = 100000;
  std::string cool_time_unit = "block";
  int cool_time_unit_num = 5;
  std::vector<GoldNoDisturbCurStrategy> strategy;
  Fields(gold_ads_no_click_num, cool_time_unit, cool_time_unit_num, strategy)
};

struct SpecialConditionWhen {
  float load_ecpm_over = -1;
  int click_rv_num_over = -1;
  Fields(load_ecpm_over, click_rv_num_over)
};

struct SpecialConditionAction {
  std::string general_strategy = "on";
  float gold_distribution_ratio = 1;
  Fields(general_strategy, gold_distribution_ratio)
};

// When videos pay well, more gold blocks may come.
struct SpecialCondition {
  SpecialConditionWhen when;
  SpecialConditionAction action;
  Fields(when, action)
};

// When split, gold and rainbow blocks appear among the rising rows, and how often.
struct SpecialBlocksStrategyConfig {
  bool new_mode = false;
  int rule_first_split_block_round_start = 1;
  int rule_first_split_block_step_number = 10;
  int rule_first_gold_block_round_start = 1;
  int rule_first_gold_block_remain_height = 7;
  bool rule_first_gold_block_rv_chance = true;
  SpecialBlockDistribution Distribution;
  std::vector<int> split_gold_rainbow_distribution;
  int ShowGoldWhenADReceived = 1;
  game::GoldNoDisturbStrategy GoldNoDisturbStrategy;
  std::vector<SpecialCondition> SpecialConditions;
  Fields(new_mode, rule_first_split_block_round_start, rule_first_split_block_step_number,
         rule_first_gold_block_round_start, rule_first_gold_block_remain_height,
         rule_first_gold_block_rv_chance, Distribution, split_gold_rainbow_distribution,
         As(ShowGoldWhenADReceived, "show_gold_when_ad_received"), GoldNoDisturbStrategy, SpecialConditions)
};

}  // namespace game
