#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "strategy/engine/DefaultBlockWeightHelper.h"
#include "strategy/engine/DefaultConditionsHelper.h"
#include "strategy/engine/DefaultRoundPlanHelper.h"
#include "strategy/engine/DefaultWeaponPickerHelper.h"
#include "strategy/engine/SchedulerHelperBase.h"
#include "strategy/engine/StageTools.h"

namespace game::GameStrategyModule {

// How the next row is to be made, and what for.
struct Strategy {
  std::string weaponName;
  std::string scriptName;
  float ts = 0;  // the score this round aims at
};

// Decides how each rising row is made, so that a round has a shape: help here, a hard stretch there. It knows
// nothing of the game but the numbers it is given. A decision runs through three stages, each configured by a
// JSON text: the scheduler names the round's script and target score, the script names a weapon module by how
// far the score has come, the module draws a weapon.
//
//   auto strategy = GameStrategyEntry::Builder();
//   strategy->BuildCondition().BuildWeaponPicker(modules).BuildRoundPlan(scripts).BuildScheduler(rules, "");
//   strategy->GetStrategy(roundId, numbers).WeaponName;
//
// A rule that can't be read costs that rule and a line in the log; a text that can't be read at all is thrown
// as an engine::JsonError. Every stage's helper can be replaced by one that was made with the same entry.
class GameStrategyEntry : public StageTools {
 public:
  static std::unique_ptr<GameStrategyEntry> Builder();

  // The conditions come first: the other stages make theirs while they read their texts.
  GameStrategyEntry& BuildCondition(std::unique_ptr<DefaultConditionsHelper> helper = nullptr);
  GameStrategyEntry& BuildWeaponPicker(std::string_view config,
                                       std::unique_ptr<DefaultWeaponPickerHelper> helper = nullptr);
  GameStrategyEntry& BuildRoundPlan(std::string_view config,
                                    std::unique_ptr<DefaultRoundPlanHelper> helper = nullptr);
  GameStrategyEntry& BuildScheduler(std::string_view config, std::string_view specialConfig,
                                    std::unique_ptr<SchedulerHelperBase> helper = nullptr);
  GameStrategyEntry& BuildBlockWeight(std::string_view config, std::string_view specialConfig,
                                      std::unique_ptr<DefaultBlockWeightHelper> helper = nullptr);

  Strategy GetStrategy(int roundId, const BaseConditionData& data);
  std::vector<int> GetBlockIds(int count, const BaseConditionData& data);

 private:
  std::unique_ptr<DefaultWeaponPickerHelper> _weaponPicker;
  std::unique_ptr<DefaultRoundPlanHelper> _roundPlan;
  std::unique_ptr<SchedulerHelperBase> _scheduler;
  std::unique_ptr<DefaultBlockWeightHelper> _blockWeight;

  GameStrategyEntry() = default;
  std::string ModuleFor(const RoundPlanSetting& setting, const BaseConditionData& data);
  std::string WeaponOf(const std::string& module, const BaseConditionData& data);
};

}  // namespace game::GameStrategyModule
