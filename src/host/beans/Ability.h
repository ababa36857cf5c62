/*
 * Holds the settings for grading players as two separate trees, one for players with a history of
 * scores and one for new players. In both, a strategy config joins a list of factors with a table
 * of grades. The trees share no types, though their data names agree, so a change to one side does
 * not reach the other.
 */
#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

struct Factor {
  std::string factor;
  int round_count = 10;
  int weight = 0;
  std::vector<int> grade_range;
  // The only member here whose data name differs, hence As; the others go by their own names.
  std::vector<std::string> Selection;
  std::vector<int> grade_score;
  Fields(factor, round_count, weight, grade_range, As(Selection, "selection"), grade_score)
};

struct AbilityFactor {
  std::vector<Factor> factor_list;
  Fields(factor_list)
};

struct AbilityGrade {
  std::vector<int> grade;
  std::vector<float> grade_score_range;
  Fields(grade, grade_score_range)
};

// How well somebody plays, from the best and the recent scores.
struct AudienceAbilityGradeStrategyConfig {
  // The game:: prefix is needed because the member has the same name as its type and hides it
  // inside the struct.
  game::AbilityFactor AbilityFactor;
  game::AbilityGrade AbilityGrade;
  Fields(AbilityFactor, AbilityGrade)
};

struct NewUserFactor {
  std::string Factor;
  int StepCount = 30;
  int Weight = 0;
  std::vector<std::string> Selection;
  std::vector<int> GradeRange;
  // Spelled GradScore in code but grade_score in the data, the same data name that Factor uses.
  std::vector<int> GradScore;
  Fields(As(Factor, "factor"), As(StepCount, "step_count"), As(Weight, "weight"), As(Selection, "selection"),
         As(GradeRange, "grade_range"), As(GradScore, "grade_score"))
};

struct NewUserAbilityFactor {
  std::vector<NewUserFactor> FactorList;
  Fields(As(FactorList, "factor_list"))
};

struct NewUserAbilityGrade {
  std::vector<int> Grade;
  std::vector<float> GradeScoreRange;
  Fields(As(Grade, "grade"), As(GradeScoreRange, "grade_score_range"))
};

// The same for somebody new, from the first round and from their own answer.
struct NewUserAudienceAbilityGradeStrategyConfig {
  NewUserAbilityFactor AbilityFactor;
  NewUserAbilityGrade AbilityGrade;
  Fields(AbilityFactor, AbilityGrade)
};

}  // namespace game
