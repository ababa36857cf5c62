#include "strategy/engine/Strategist.h"

#include <fmt/format.h>

#include "strategy/engine/RulesInTurn.h"

namespace game::GameStrategyModule {

namespace {
// Puts the given stage in its place, or a new one of the usual kind.
template <class Usual, class Stage>
Stage& Take(std::unique_ptr<Stage>& place, std::unique_ptr<Stage> given, Strategist& strategist) {
  place = given ? std::move(given) : std::make_unique<Usual>(strategist);
  return *place;
}
}  // namespace

std::unique_ptr<Strategist> Strategist::Make() { return std::unique_ptr<Strategist>(new Strategist()); }

Strategist& Strategist::BuildVocabulary(std::unique_ptr<Vocabulary> words) {
  _words = words ? std::move(words) : std::make_unique<Vocabulary>(*this);
  return *this;
}

Strategist& Strategist::BuildWeaponPicker(std::string_view config, std::unique_ptr<WeaponModules> modules) {
  _log->Log(fmt::format("初始化武器选择器：{}", config));
  Take<WeaponModules>(_modules, std::move(modules), *this).ParseConfig(config);
  return *this;
}

Strategist& Strategist::BuildRoundPlan(std::string_view config, std::unique_ptr<Scripts> scripts) {
  _log->Log(fmt::format("初始化局内策略：{}", config));
  Take<Scripts>(_scripts, std::move(scripts), *this).ParseConfig(config);
  return *this;
}

Strategist& Strategist::BuildScheduler(std::string_view config, std::string_view specialConfig,
                                       std::unique_ptr<Scheduler> stage) {
  _log->Log(fmt::format("初始化局间策略：{}", config));
  Scheduler& scheduler = Take<RulesInTurn>(_scheduler, std::move(stage), *this);
  scheduler.Init();
  scheduler.ParseConfig(config, specialConfig);
  return *this;
}

Strategist& Strategist::BuildBlockWeight(std::string_view config, std::string_view specialConfig,
                                         std::unique_ptr<BlockPools> pools) {
  Take<BlockPools>(_pools, std::move(pools), *this).ParseConfig(config, specialConfig);
  return *this;
}

Strategy Strategist::GetStrategy(int roundId, const BaseConditionData& data) {
  const RoundPlanSetting& setting = _scheduler->GetRoundPlanSetting(roundId, data);
  _log->Log(fmt::format("GameStrategyManager GetStrategy RoundId: {} SelectPlanName: {} Ts: {}",
                        setting.RoundId, setting.SelectPlanName, setting.Ts));
  return {WeaponOf(ModuleFor(setting, data), data), setting.SelectPlanName, setting.Ts};
}

std::string Strategist::ModuleFor(const RoundPlanSetting& setting, const BaseConditionData& data) {
  if (!setting.SelectPlanName.empty()) return _scripts->GetWeaponPickerName(setting, data);
  _log->LogError("没有设置局内剧本名称");
  return {};
}

std::string Strategist::WeaponOf(const std::string& module, const BaseConditionData& data) {
  if (module.empty()) {
    _log->LogError("输入的武器库名称为空");
    return DefaultWeaponName;
  }
  std::string weapon = _modules->GetWeaponName(module, data);
  _log->Log("选择的武器为：" + weapon);
  return weapon;
}

std::vector<BlockWeight> Strategist::GetBlockWeights(const BaseConditionData& data) {
  return _pools->GetBlocksWeight(data).value_or(std::vector<BlockWeight>());
}

std::vector<int> Strategist::GetBlockIds(int count, const BaseConditionData& data) {
  return _pools->GetBlockIds(GetBlockWeights(data), count);
}

}  // namespace game::GameStrategyModule
