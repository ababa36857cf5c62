/*
 * Holds the settings of the daily challenge: when it opens, how the rows of its levels are made
 * for each class of players, its golden blocks, and the rhythm of hard and easy levels. The rhythm
 * is set on two scales, with weighted rhythms in DCMacroControl, and answers to runs of losses or
 * wins and to the weekday in DCMicroControl. Special levels have a root of their own beside these,
 * so their rhythms are not part of DCSingleLevelRhythmControl.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

struct NewUserLevelStrategy {
  int fixed_level_num = 0;
  std::vector<int> fixed_level;
  std::vector<std::vector<int>> fuuu_rhythm_list;
  Fields(fixed_level_num, fixed_level, fuuu_rhythm_list)
};

// When the daily challenge opens, and the first levels of somebody new.
struct LevelSystemVTConfig {
  // Text rather than a bool, like play_expired_challenge. Unset it is empty, so readers must
  // compare it with a value.
  std::string daily_challenge_switch;
  int main_game_round_count = 0;
  int main_game_bestscore = 0;
  std::string play_expired_challenge;
  game::NewUserLevelStrategy NewUserLevelStrategy;
  int CaseId = 0;
  Fields(daily_challenge_switch, main_game_round_count, main_game_bestscore, play_expired_challenge,
         NewUserLevelStrategy, CaseId)
};

// One class of players, with the grades it covers and the odds for its rows. The stage lists are
// separate vectors of independent length, so an index that is valid in one must still be checked
// against the others.
struct Audience_base_difficulty_listItem {
  std::vector<int> audience_grade_range;
  float target_count_adjust = 0;
  int max_gem_count = 0;
  float gem_generate_1_probability = 0;
  // Two levels deep: the outer list goes by stage, and the inner one holds the weights for that
  // stage.
  std::vector<std::vector<float>> gem_block_weight_by_stage;
  std::vector<float> collection_progress_stage;
  std::vector<int> min_lines_by_stage;
  std::vector<std::vector<float>> block_weight_by_stage;
  std::vector<float> fit1_probability_by_stage;
  Fields(audience_grade_range, target_count_adjust, max_gem_count, gem_generate_1_probability,
         gem_block_weight_by_stage, collection_progress_stage, min_lines_by_stage, block_weight_by_stage,
         fit1_probability_by_stage)
};

// The modes whose levels have a goal.
enum class EGameType { DailyChallenge, Journey };

// The rows of the daily level for each class of players.
struct DCAudienceBaseDifficulty {
  std::vector<Audience_base_difficulty_listItem> audience_base_difficulty_list;
  Fields(audience_base_difficulty_list)
};

struct DCGoldenBlockStrategy {
  std::vector<float> collection_progress_stage;
  std::vector<float> golden_block_probability_by_stage;
  std::vector<int> golden_block_max_by_stage;
  Fields(collection_progress_stage, golden_block_probability_by_stage, golden_block_max_by_stage)
};

// Each rhythm is itself a list of whole numbers, while its weight is a single float in the second
// list.
struct DCMacroControl {
  std::vector<std::vector<int>> fuuu_rhythm_list;
  std::vector<float> fuuu_rhythm_weight;
  Fields(fuuu_rhythm_list, fuuu_rhythm_weight)
};

// One threshold and one answer, so runs of different lengths cannot be given different answers.
struct Continue_die_strategy {
  int continue_die_times = 0;
  int next_round_fuuu = 0;
  Fields(continue_die_times, next_round_fuuu)
};

struct Continue_win_strategy {
  int continue_win_times = 0;
  int next_round_fuuu = 0;
  Fields(continue_win_times, next_round_fuuu)
};

struct WeekDayDifficultyStrategy {
  std::vector<int> WeekDay;
  std::vector<float> RhythmWeight;
  std::vector<std::vector<int>> FuuuRhythm;
  Fields(As(WeekDay, "weekday"), As(RhythmWeight, "rhythm_weight"), As(FuuuRhythm, "fuuu_rhythm"))
};

struct DCMicroControl {
  Continue_die_strategy continue_die_strategy;
  Continue_win_strategy continue_win_strategy;
  // Differs from its type by the small d in Weekday, so no game:: prefix is needed here.
  WeekDayDifficultyStrategy WeekdayDifficultyStrategy;
  Fields(continue_die_strategy, continue_win_strategy,
         As(WeekdayDifficultyStrategy, "weekday_difficulty_strategy"))
};

// The rhythm of hard and easy daily levels.
struct DCSingleLevelRhythmControl {
  DCMacroControl DcMacroControl;
  DCMicroControl DcMicroControl;
  Fields(DcMacroControl, DcMicroControl)
};

struct SpecialLevelDifficultyStrategy {
  std::vector<int> SpecialLevelIdList;
  // Goes by rhythm_weight in the data, the name that WeekDayDifficultyStrategy uses for its
  // RhythmWeight.
  std::vector<float> FuuuWeight;
  std::vector<std::vector<int>> FuuuRhythm;
  Fields(As(SpecialLevelIdList, "special_level_id_list"), As(FuuuWeight, "rhythm_weight"),
         As(FuuuRhythm, "fuuu_rhythm"))
};

// Daily levels with a rhythm of their own.
struct DCSpecialLevelVtConfig {
  game::SpecialLevelDifficultyStrategy SpecialLevelDifficultyStrategy;
  Fields(SpecialLevelDifficultyStrategy)
};

}  // namespace game
