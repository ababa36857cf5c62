#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "strategy/engine/Condition.h"

namespace game::GameStrategyModule {

class StageTools;

// One way to make the next row, with its chance among the others of its arsenal.
struct Weapon {
  std::string weaponName;
  float weight = 0;
  int usedLimit = -1;  // -1: as often as you like
  int timesUsed = 0;   // since the app started
  Fields(As(weaponName, "WeaponName"), As(weight, "WeaponWeight"), As(usedLimit, "WeaponUsedLimit"))

  // A limit of n lets the weapon be used once more than n times; the configurations count on it.
  bool IsWeaponLimited() const { return usedLimit != -1 && timesUsed > usedLimit; }
};

// The weapon modules. Each asks its conditions in order and draws a weapon from the first arsenal that may be
// used now.
class WeaponModules {
 public:
  explicit WeaponModules(StageTools& tools) : _tools(tools) {}
  virtual ~WeaponModules() = default;

  virtual void ParseConfig(std::string_view config);
  // "base_random", a plain row, when the module has nothing to offer.
  virtual std::string GetWeaponName(const std::string& moduleName, const BaseConditionData& data);
  virtual std::string SelectWeapon(std::vector<Weapon>& weapons);

 protected:
  StageTools& _tools;

 private:
  struct WeaponAndCondition {
    MultiCondition conditions;
    std::string arsenalName;
    std::vector<Weapon> weapons;
    int text = 0, conditionsText = 0;  // in the log's memory
  };
  struct Module {
    std::string name;
    std::vector<WeaponAndCondition> arsenals;
  };
  std::vector<Module> _modules;

  Module ReadModule(const engine::Json& json);
};

}  // namespace game::GameStrategyModule
