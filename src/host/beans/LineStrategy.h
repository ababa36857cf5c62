/*
 * Holds the settings of the line strategy: the rounds in which it runs, the weapon each module
 * uses, the library of weapons, and a weapon to unlock. These parts are joined by text alone. A
 * module entry names a weapon in WeaponName, the library keeps settings beside a WeaponName, and
 * the experiment names its weapon in UnlockedWeapon, so a renamed weapon must change in each of
 * these places.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "base/Fields.h"

namespace game {

// The rounds in which the line strategy makes the rows: the first and the last, -1 for no end.
struct MainGameStrategySwitchBean {
  // The data name is switch, a C++ keyword that no member can have, so As is required here.
  bool StrategySwitch = false;
  // {3, 10} covers rounds 3 to 10, and {3, -1} goes on from round 3 without end. The list starts
  // empty, so check its size before reading either end.
  std::vector<int> AvailableRound;
  Fields(As(StrategySwitch, "switch"), As(AvailableRound, "available_round"))
};

struct MainGameModuleConfig {
  std::string WeaponName;
  Fields(As(WeaponName, "weapon_name"))
};

struct MainGameWeaponItem {
  std::string ModuleName;
  // Nested, so in the data weapon_name sits inside module_cfg and not beside module_name.
  MainGameModuleConfig ModuleCfg;
  Fields(As(ModuleName, "module_name"), As(ModuleCfg, "module_cfg"))
};

// Which weapon each module uses.
struct MainGameWeaponModuleBean {
  std::vector<MainGameWeaponItem> WeaponItems;
  Fields(WeaponItems)
};

// Repeats the rescue and fragment settings of StrategyItem as a type of its own, so a member added
// there does not appear here.
struct MainGameWeaponModuleConfig {
  std::vector<int> RescueFit1Distance;
  std::vector<float> RescueFit1ProbabilityAdjust;
  int RescueFit1TimesMax = 0;
  float FragmentInsertProbability = 0;
  int FragmentInterval = 0;
  std::vector<float> FragmentDifficultyWeight;
  std::string IfFitBreakFragment;
  Fields(As(RescueFit1Distance, "rescue_fit1_distance"),
         As(RescueFit1ProbabilityAdjust, "rescue_fit1_probability_adjust"),
         As(RescueFit1TimesMax, "rescue_fit1_times_max"),
         As(FragmentInsertProbability, "fragment_insert_probability"),
         As(FragmentInterval, "fragment_interval"),
         As(FragmentDifficultyWeight, "fragment_difficulty_weight"),
         As(IfFitBreakFragment, "if_fit_break_fragment"))
};

struct MainGameWeaponLibItem {
  std::string WeaponName;
  // Empty when a weapon comes without settings, which differs from settings that are all zero.
  // Test it before reading.
  std::optional<MainGameWeaponModuleConfig> WeaponCfg;
  Fields(As(WeaponName, "weapon_name"), As(WeaponCfg, "weapon_cfg"))
};

// The weapons and their settings.
struct MainGameWeaponLib {
  // Nothing stops two entries from having the same name, so the result of a search by name can
  // depend on its direction.
  std::vector<MainGameWeaponLibItem> WeaponLibItems;
  Fields(WeaponLibItems)
};

// Unset, the name is empty and each number is 0, so a default strategy names no weapon.
struct WeaponUnlockStrategyBean {
  std::string UnlockedWeapon;
  int AvailableActiveDays = 0;
  float RoundProbability = 0;
  int Score = 0;
  int Line = 0;
  float Probability = 0;
  int Cd = 0;
  int MaxPerRound = 0;
  int MaxRound = 0;
  Fields(As(UnlockedWeapon, "unlocked_weapon"), As(AvailableActiveDays, "available_active_days"),
         As(RoundProbability, "round_probability"), As(Score, "score"), As(Line, "line"),
         As(Probability, "probability"), As(Cd, "cd"), As(MaxPerRound, "max_per_round"),
         As(MaxRound, "max_round"))
};

// A weapon that a player unlocks for some rounds.
struct WeaponExperimentBean {
  int CaseId = 0;
  // The type needs game:: here because the member has exactly the same name.
  game::WeaponUnlockStrategyBean WeaponUnlockStrategyBean;
  Fields(CaseId, WeaponUnlockStrategyBean)
};

}  // namespace game
