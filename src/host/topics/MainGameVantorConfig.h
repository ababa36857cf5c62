#pragma once
#include <atomic>

#include "app/Singleton.h"
#include "host/topics/Cached.h"
#include "host/topics/VantorManager.h"

namespace game {

// The line strategy's configuration, kept for the whole run: when it makes the rows, the texts in its own
// language, and the settings of its weapons.
class MainGameVantorConfig : public Singleton<MainGameVantorConfig> {
 public:
  const std::shared_ptr<game::MainGameStrategySwitchBean>& MainGameStrategySwitchBean();
  int GetMainGameStrategyCaseId() const { return _caseId; }  // 0 until the switch has been asked for

  // Asked again as long as the host has nothing.
  const std::string& MainGameMacroStrategyString();
  const std::string& MainGameMicroStrategyString();
  const std::string& MainGameScriptLibString();
  const std::string& MainGameWeaponModuleString();

  Cached<game::MainGameWeaponModuleBean> MainGameWeaponModuleBean{VantorManager::GetMainGameWeaponModuleBean};
  Cached<game::MainGameWeaponLib> MainGameWeaponLib{VantorManager::GetMainGameWeaponLib};
  Cached<game::WeaponExperimentBean> WeaponExperimentBean{VantorManager::GetWeaponExperimentBean};

  // "" when the module uses none.
  std::string GetWeaponName(std::string_view moduleName);
  // Null when the weapon has no settings.
  const MainGameWeaponModuleConfig* GetMainGameWeaponModuleConfig(std::string_view weaponName);

 private:
  Cached<game::MainGameStrategySwitchBean> _switch{VantorManager::GetMainGameStrategySwitchBean};
  std::atomic<int> _caseId = 0;  // the reports read it from their own thread
  std::string _macro, _micro, _scripts, _modules;

 public:
  Fields(MainGameWeaponModuleBean, MainGameWeaponLib, WeaponExperimentBean,
         As(_switch, "MainGameStrategySwitchBean"))
};

}  // namespace game
