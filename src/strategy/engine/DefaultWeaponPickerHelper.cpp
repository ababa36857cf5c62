#include "strategy/engine/DefaultWeaponPickerHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "strategy/engine/DefaultConditionsHelper.h"
#include "strategy/engine/StageTools.h"

namespace game::GameStrategyModule {

using engine::Json;

namespace {

Weapon ReadWeapon(const Json& json) {
  if (json.All().empty()) throw engine::JsonError("expected a weapon, not " + json.Text());
  auto& [name, options] = json.All().back();
  const Json& limit = options["max_use_count"];
  return {.weaponName = name,
          .weight = static_cast<float>(options["weight"].AsDouble()),
          .usedLimit = limit.IsInt() ? static_cast<int>(limit.AsInt()) : -1};
}

std::vector<Weapon> ReadArsenal(const Json& json) {
  if (json.Size() < 2 || !json[1].IsArray())
    throw engine::JsonError("expected an arsenal, [name, [weapons]], not " + json.Text());
  std::vector<Weapon> weapons;
  for (const Json& weapon : json[1].Items()) weapons.push_back(ReadWeapon(weapon));
  return weapons;
}

}  // namespace

void DefaultWeaponPickerHelper::ParseConfig(std::string_view config) {
  _modules.clear();
  EachRule(_tools.LogHelper(), "module_lib", config,
           [&](const Json& module) { _modules.push_back(ReadModule(module)); });
}

DefaultWeaponPickerHelper::Module DefaultWeaponPickerHelper::ReadModule(const Json& json) {
  Module module;
  module.name = PlainText(Need(json, "module_name"));
  EachPair(Need(json, "module_cfg"), [&](const Json& conditions, const Json& arsenal) {
    module.arsenals.push_back({_tools.ConditionsHelper().CreateMultiCondition(conditions),
                               PlainText(arsenal[0]), ReadArsenal(arsenal)});
  });
  return module;
}

std::string DefaultWeaponPickerHelper::GetWeaponName(const std::string& moduleName,
                                                     const BaseConditionData& data) {
  ILogHelper& log = _tools.LogHelper();
  auto module = std::ranges::find(_modules, moduleName, &Module::name);
  if (module == _modules.end()) {
    log.LogError("没有找到武器模块");
    return DefaultWeaponName;
  }
  auto& arsenals = module->arsenals;
  auto arsenal =
      std::ranges::find_if(arsenals, [&](auto& arsenal) { return arsenal.conditions.IsMatch(data); });
  if (arsenal == arsenals.end()) {
    log.LogError("没有找到符合条件的武器");
    return DefaultWeaponName;
  }
  log.Log("选择的武器库为：" + arsenal->arsenalName);
  return SelectWeapon(arsenal->weapons);
}

std::string DefaultWeaponPickerHelper::SelectWeapon(std::vector<Weapon>& weapons) {
  float sum = 0;
  for (const Weapon& weapon : weapons) {
    if (!weapon.IsWeaponLimited()) sum += weapon.weight;
  }
  float draw = _tools.RandomHelper().Range(0, sum);
  for (Weapon& weapon : weapons) {
    if (weapon.IsWeaponLimited()) continue;
    draw -= weapon.weight;
    if (draw >= 0) continue;
    ++weapon.timesUsed;
    return weapon.weaponName;
  }
  _tools.LogHelper().LogError("未找到能用武器");
  return DefaultWeaponName;
}

}  // namespace game::GameStrategyModule
