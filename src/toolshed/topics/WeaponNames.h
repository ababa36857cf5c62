#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "host/topics/RemoteRecord.h"
#include "state/LogHelper.h"

namespace game {

// Which weapon belongs to each module of the line strategy, where the phone's settings name just one for it.
// The strategy itself draws one from an arsenal.
struct WeaponNames {
  struct Weapon {
    std::string name;
    Fields(As(name, "weapon_name"))
  };
  struct Module {
    std::string name;
    Weapon weapon;
    Fields(As(name, "module_name"), As(weapon, "module_cfg"))
  };
  std::vector<Module> modules;
  Fields(modules)

  std::string Of(std::string_view module) const {  // "" when there is none
    auto found = std::ranges::find(modules, module, &Module::name);
    if (found != modules.end() && !found->weapon.name.empty()) return found->weapon.name;
    LogHelper::LogFormat("GameStrategyManager-------- WeaponName not found for {}!", module);
    return "";
  }
  static WeaponNames Read(const Topic& topic) {
    WeaponNames names;
    topic.Read("module_lib", names.modules);
    return names;
  }
};
inline RemoteRecord<WeaponNames> weaponNames{"topic-8w60in6cv"};

}  // namespace game
