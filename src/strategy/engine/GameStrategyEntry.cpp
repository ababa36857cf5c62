#include "strategy/engine/GameStrategyEntry.h"

#include <fmt/format.h>

#include "strategy/engine/DefaultSchedulerHelper.h"

namespace game::GameStrategyModule {

namespace {
// Puts the given helper in its place, or a new one of the usual kind.
template <class Usual, class Helper>
Helper& Take(std::unique_ptr<Helper>& place, std::unique_ptr<Helper> given, GameStrategyEntry& entry) {
  place = given ? std::move(given) : std::make_unique<Usual>(entry);
  return *place;
}
}  // namespace

std::unique_ptr<GameStrategyEntry> GameStrategyEntry::Builder() {
  return std::unique_ptr<GameStrategyEntry>(new GameStrategyEntry());
}

GameStrategyEntry& GameStrategyEntry::BuildCondition(std::unique_ptr<DefaultConditionsHelper> helper) {
  _conditions = helper ? std::move(helper) : std::make_unique<DefaultConditionsHelper>(*this);
  return *this;
}

GameStrategyEntry& GameStrategyEntry::BuildWeaponPicker(std::string_view config,
                                                        std::unique_ptr<DefaultWeaponPickerHelper> helper) {
  _log->Log(fmt::format("初始化武器选择器：{}", config));
  Take<DefaultWeaponPickerHelper>(_weaponPicker, std::move(helper), *this).ParseConfig(config);
  return *this;
}

GameStrategyEntry& GameStrategyEntry::BuildRoundPlan(std::string_view config,
                                                     std::unique_ptr<DefaultRoundPlanHelper> helper) {
  _log->Log(fmt::format("初始化局内策略：{}", config));
  Take<DefaultRoundPlanHelper>(_roundPlan, std::move(helper), *this).ParseConfig(config);
  return *this;
}

GameStrategyEntry& GameStrategyEntry::BuildScheduler(std::string_view config, std::string_view specialConfig,
                                                     std::unique_ptr<SchedulerHelperBase> helper) {
  _log->Log(fmt::format("初始化局间策略：{}", config));
  SchedulerHelperBase& scheduler = Take<DefaultSchedulerHelper>(_scheduler, std::move(helper), *this);
  scheduler.Init();
  scheduler.ParseConfig(config, specialConfig);
  return *this;
}

GameStrategyEntry& GameStrategyEntry::BuildBlockWeight(std::string_view config,
                                                       std::string_view specialConfig,
                                                       std::unique_ptr<DefaultBlockWeightHelper> helper) {
  Take<DefaultBlockWeightHelper>(_blockWeight, std::move(helper), *this).ParseConfig(config, specialConfig);
  return *this;
}

Strategy GameStrategyEntry::GetStrategy(int roundId, const BaseConditionData& data) {
  const RoundPlanSetting& setting = _scheduler->GetRoundPlanSetting(roundId, data);
  _log->Log(fmt::format("GameStrategyManager GetStrategy RoundId: {} SelectPlanName: {} Ts: {}",
                        setting.RoundId, setting.SelectPlanName, setting.Ts));
  return {WeaponOf(ModuleFor(setting, data), data), setting.SelectPlanName, setting.Ts};
}

std::string GameStrategyEntry::ModuleFor(const RoundPlanSetting& setting, const BaseConditionData& data) {
  if (!setting.SelectPlanName.empty()) return _roundPlan->GetWeaponPickerName(setting, data);
  _log->LogError("没有设置局内剧本名称");
  return {};
}

std::string GameStrategyEntry::WeaponOf(const std::string& module, const BaseConditionData& data) {
  if (module.empty()) {
    _log->LogError("输入的武器库名称为空");
    return DefaultWeaponName;
  }
  std::string weapon = _weaponPicker->GetWeaponName(module, data);
  _log->Log("选择的武器为：" + weapon);
  return weapon;
}

std::vector<int> GameStrategyEntry::GetBlockIds(int count, const BaseConditionData& data) {
  return _blockWeight->GetBlockIds(_blockWeight->GetBlocksWeight(data).value_or(std::vector<BlockWeight>()),
                                   count);
}

}  // namespace game::GameStrategyModule
