#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "strategy/engine/BlockPools.h"
#include "strategy/engine/Scheduler.h"
#include "strategy/engine/Scripts.h"
#include "strategy/engine/StageTools.h"
#include "strategy/engine/Vocabulary.h"
#include "strategy/engine/WeaponModules.h"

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
//   auto strategy = Strategist::Make();
//   strategy->BuildVocabulary().BuildWeaponPicker(modules).BuildRoundPlan(scripts).BuildScheduler(rules, "");
//   strategy->GetStrategy(roundId, numbers).weaponName;
//
// A rule that can't be read costs that rule and a line in the log; a text that can't be read at all is thrown
// as an engine::JsonError. Each stage can be replaced by one that was made with the same strategist.
class Strategist : public StageTools {
 public:
  static std::unique_ptr<Strategist> Make();

  // The vocabulary comes first: the other stages make their conditions from it.
  Strategist& BuildVocabulary(std::unique_ptr<Vocabulary> words = nullptr);
  Strategist& BuildWeaponPicker(std::string_view config, std::unique_ptr<WeaponModules> modules = nullptr);
  Strategist& BuildRoundPlan(std::string_view config, std::unique_ptr<Scripts> scripts = nullptr);
  Strategist& BuildScheduler(std::string_view config, std::string_view specialConfig,
                             std::unique_ptr<Scheduler> stage = nullptr);
  Strategist& BuildBlockWeight(std::string_view config, std::string_view specialConfig,
                               std::unique_ptr<BlockPools> pools = nullptr);

  Strategy GetStrategy(int roundId, const BaseConditionData& data);
  std::vector<BlockWeight> GetBlockWeights(const BaseConditionData& data);  // of the pool that holds now
  std::vector<int> GetBlockIds(int count, const BaseConditionData& data);

 private:
  std::unique_ptr<WeaponModules> _modules;
  std::unique_ptr<Scripts> _scripts;
  std::unique_ptr<Scheduler> _scheduler;
  std::unique_ptr<BlockPools> _pools;

  Strategist() = default;
  std::string ModuleFor(const RoundPlanSetting& setting, const BaseConditionData& data);
  std::string WeaponOf(const std::string& module, const BaseConditionData& data);
};

}  // namespace game::GameStrategyModule
