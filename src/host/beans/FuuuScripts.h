/*
 * Holds scripts, each a list of stretches under an id, in two wrappings. FuuuStrategy and
 * JourneyFuuuStrategy both end in StrategyItem, so a change to a stretch reaches both, while the
 * names around it differ.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// One stretch of a script.
struct StrategyItem {
  // A plain list instead of two named bounds, so check its size before taking an element.
  std::vector<float> collection_progress;
  int MinimumRows = 0;
  std::vector<float> block_weight_adjust;
  float fragment_insert_probability = 0;
  int fragment_interval = 0;
  std::vector<float> fragment_difficulty_weight;
  float fit1_probability_adjust = 0;
  // Text, although the name sounds like a yes or no; unset it is empty.
  std::string if_fit_break_fragment;
  // The rescue and fragment settings appear again in MainGameWeaponModuleConfig under the same
  // data names.
  std::vector<int> rescue_fit1_distance;
  std::vector<float> rescue_fit1_probability_adjust;
  int rescue_fit1_times_max = 0;
  float GoldenBlockProbability = 0;
  int GoldenBlockMax = 0;
  Fields(collection_progress, As(MinimumRows, "minimum_rows"), block_weight_adjust,
         fragment_insert_probability, fragment_interval, fragment_difficulty_weight, fit1_probability_adjust,
         if_fit_break_fragment, rescue_fit1_distance, rescue_fit1_probability_adjust, rescue_fit1_times_max,
         As(GoldenBlockProbability, "golden_block_probability"), As(GoldenBlockMax, "golden_block_max"))
};

struct Fuuu_script_listItem {
  std::string fuuu_id;
  std::vector<StrategyItem> strategy;
  Fields(fuuu_id, strategy)
};

// Written sequences of hard and easy stretches.
struct FuuuStrategy {
  std::vector<Fuuu_script_listItem> fuuu_script_list;
  int CaseId = 0;
  Fields(fuuu_script_list, CaseId)
};

// The same two parts as Fuuu_script_listItem, in a type of its own because the data names differ.
struct JourneyFuuScriptListItem {
  std::string ScriptID;
  std::vector<StrategyItem> ScriptConfig;
  Fields(As(ScriptID, "script_id"), As(ScriptConfig, "script_config"))
};

// The same scripts as the journey delivers them.
struct JourneyFuuuStrategy {
  std::vector<JourneyFuuScriptListItem> ScriptList;
  Fields(As(ScriptList, "script_list"))
};

}  // namespace game
