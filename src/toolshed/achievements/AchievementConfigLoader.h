#pragma once
#include "base/Fields.h"

namespace game {

struct AchievementRemoveNumberItem {
  int id = 0, remove_num = 0, percent = 0;
  Fields(id, remove_num, percent)
};
struct AchievementIceNumberItem {
  int id = 0, ice_num = 0, percent = 0;
  Fields(id, ice_num, percent)
};
struct AchievementDWItem {
  int id = 0, dw_num = 0, percent = 0;
  Fields(id, dw_num, percent)
};
struct AchievementComboNumberItem {
  int id = 0, combo_num = 0, percent = 0;
  Fields(id, combo_num, percent)
};
struct AchievementStepScoreItem {
  int id = 0, step_score_num = 0, percent = 0;
  Fields(id, step_score_num, percent)
};
struct AchievementSkillMovesItem {
  int id = 0, skill_num = 0, percent = 0;
  Fields(id, skill_num, percent)
};

// How special it is to get so far: a count reached in play and its percentage, from tables whose rows ascend.
// Below the first row it is 0.
class AchievementConfigLoader {
 public:
  static void LoadAll();  // those that aren't there yet

  static int RemoveNumberPercent(int rows);
  static int IceNumberPercent(int blocks);
  static int DwPercent(int warnings);
  static int ComboNumberPercent(int combos);
  static int StepScorePercent(int score);
  static int SkillMovesPercent(int moves);
};

}  // namespace game
