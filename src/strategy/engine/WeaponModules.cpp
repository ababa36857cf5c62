#include "strategy/engine/WeaponModules.h"

#include <fmt/format.h>

#include <algorithm>

#include "state/LogHelper.h"
#include "strategy/engine/RuleReading.h"
#include "strategy/engine/StageTools.h"
#include "strategy/engine/Vocabulary.h"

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

void WeaponModules::ParseConfig(std::string_view config) {
  _modules.clear();
  EachRule(_tools.Log(), "module_lib", config,
           [&](const Json& module) { _modules.push_back(ReadModule(module)); });
}

WeaponModules::Module WeaponModules::ReadModule(const Json& json) {
  Module module;
  module.name = PlainText(Need(json, "module_name"));
  EachPair(Need(json, "module_cfg"), [&](const Json& conditions, const Json& arsenal) {
    module.arsenals.push_back({.conditions = _tools.Words().CreateMultiCondition(conditions),
                               .arsenalName = PlainText(arsenal[0]),
                               .weapons = ReadArsenal(arsenal),
                               .text = _tools.Log().RecodeConfig(conditions.Text() + arsenal.Text()),
                               .conditionsText = _tools.Log().RecodeConfig(conditions.Text())});
  });
  return module;
}

std::string WeaponModules::GetWeaponName(const std::string& moduleName, const BaseConditionData& data) {
  StrategyLog& log = _tools.Log();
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
  log.Log("选择的武器库为：" + arsenal->arsenalName + log.GetRecodeConfig(arsenal->text));
  if (LogHelper::WouldLog())
    log.Log("选择武器为：" + log.GetRecodeConfig(arsenal->conditionsText) +
            engine::ToJson(arsenal->weapons).Text());
  return SelectWeapon(arsenal->weapons);
}

std::string WeaponModules::SelectWeapon(std::vector<Weapon>& weapons) {
  float sum = 0;
  for (const Weapon& weapon : weapons) {
    if (!weapon.IsWeaponLimited()) sum += weapon.weight;
  }
  float draw = _tools.Luck().Range(0, sum);
  for (Weapon& weapon : weapons) {
    if (weapon.IsWeaponLimited()) continue;
    draw -= weapon.weight;
    if (draw >= 0) continue;
    ++weapon.timesUsed;
    return weapon.weaponName;
  }
  _tools.Log().LogError("未找到能用武器");
  return DefaultWeaponName;
}

}  // namespace game::GameStrategyModule
