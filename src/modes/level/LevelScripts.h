#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// One stretch of a difficulty script. Chances and shares are parts of 1.
struct ScriptStretch {
  std::vector<float> part;     // of the way to the goal, from and to
  int lowestStack = 0;         // rows that there should be at least
  std::vector<float> lengths;  // how much likelier blocks of 1 to 4 cells become
  // Prepared pieces of board: whether one comes, the rows between two, and how hard they are.
  float fragmentChance = 0;
  int rowsBetweenFragments = 0;
  std::vector<float> fragments;
  // Rows that help the player, and more of them so near the top, a few times.
  float helpChance = 0;
  std::string helpsInFragments;
  std::vector<int> rescueDistances;
  std::vector<float> rescueChances;
  int rescues = 0;
  float goldChance = 0;
  int gold = 0;
  Fields(As(part, "collection_progress"), As(lowestStack, "minimum_rows"), As(lengths, "block_weight_adjust"),
         As(fragmentChance, "fragment_insert_probability"), As(rowsBetweenFragments, "fragment_interval"),
         As(fragments, "fragment_difficulty_weight"), As(helpChance, "fit1_probability_adjust"),
         As(helpsInFragments, "if_fit_break_fragment"), As(rescueDistances, "rescue_fit1_distance"),
         As(rescueChances, "rescue_fit1_probability_adjust"), As(rescues, "rescue_fit1_times_max"),
         As(goldChance, "golden_block_probability"), As(gold, "golden_block_max"))
};

struct LevelScript {
  std::string id;
  std::vector<ScriptStretch> stretches;
  Fields(As(id, "fuuu_id"), As(stretches, "strategy"))
};

// Written sequences of hard and easy stretches.
struct LevelScripts {
  std::vector<LevelScript> scripts;
  int group = 0;  // of the experiment with them
  Fields(As(scripts, "fuuu_script_list"), As(group, "CaseId"))
};

// When a row brings gold in a level with a goal, and how long fragments may have to wait after the player has
// used it.
struct GoldRowPlan {
  struct Wait {
    float chance = 0;
    int rows = 0;
    Fields(As(chance, "available_probability"), As(rows, "fragment_cd_adj"))
  };
  struct AfterGold {
    Wait fragments;
    Fields(As(fragments, "fragment"))
  };
  struct Rows {
    std::vector<float> part;     // of the way to the goal, from and to
    std::vector<float> chances;  // they take turns
    int blocksBetween = 0;
    int most = 0;
    Fields(As(part, "available_collection_progress"), As(chances, "generate_prob"),
           As(blocksBetween, "block_interval"), As(most, "max_num"))
  };
  AfterGold afterGold;
  Rows rows;
  int group = 0;  // of the experiment with them
  Fields(As(afterGold, "difficulty_after_golden_block"), As(rows, "golden_block_fit"), group)
};

}  // namespace game
