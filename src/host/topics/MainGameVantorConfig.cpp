/*
 * Fetches the line strategy's switch and texts when they are wanted and looks up weapons by name.
 * The texts share one helper; the weapon lookups search the cached beans and log what they don't
 * find.
 */
#include "host/topics/MainGameVantorConfig.h"

#include <algorithm>

#include "host/beans/LineStrategy.h"
#include "state/LogHelper.h"

namespace game {

namespace {

// An empty text stands for one not fetched yet, so a filled one isn't read again. The result
// refers to the very string passed in.
const std::string& Ask(std::string& text, std::string (*read)()) {
  if (text.empty()) text = read();
  return text;
}

}  // namespace

const std::shared_ptr<MainGameStrategySwitchBean>& MainGameVantorConfig::MainGameStrategySwitchBean() {
  // The case id is taken before _switch() is called, and only while Peek has nothing to show.
  if (!_switch.Peek()) _caseId = VantorManager::GetMainGameStrategyCaseId();
  return _switch();
}

const std::string& MainGameVantorConfig::MainGameMacroStrategyString() {
  return Ask(_macro, VantorManager::GetMainGameMacroStrategyString);
}
const std::string& MainGameVantorConfig::MainGameMicroStrategyString() {
  return Ask(_micro, VantorManager::GetMainGameMicroStrategyString);
}
const std::string& MainGameVantorConfig::MainGameScriptLibString() {
  return Ask(_scripts, VantorManager::GetMainGameScriptLibString);
}
const std::string& MainGameVantorConfig::MainGameWeaponModuleString() {
  return Ask(_modules, VantorManager::GetMainGameWeaponModuleString);
}

std::string MainGameVantorConfig::GetWeaponName(std::string_view moduleName) {
  auto& items = MainGameWeaponModuleBean()->WeaponItems;
  auto item = std::ranges::find(items, moduleName, &MainGameWeaponItem::ModuleName);
  // A module that is found but has an empty weapon name is logged and answered like a missing one.
  if (item != items.end() && !item->ModuleCfg.WeaponName.empty()) return item->ModuleCfg.WeaponName;
  LogHelper::LogFormat("GameStrategyManager-------- WeaponName not found for {}!", moduleName);
  return {};
}

const MainGameWeaponModuleConfig* MainGameVantorConfig::GetMainGameWeaponModuleConfig(
    std::string_view weaponName) {
  auto& items = MainGameWeaponLib()->WeaponLibItems;
  auto item = std::ranges::find(items, weaponName, &MainGameWeaponLibItem::WeaponName);
  // The pointer leads into the cached library; the caller doesn't own it.
  if (item != items.end() && item->WeaponCfg) return &*item->WeaponCfg;
  LogHelper::LogErrorFormat("MainGameWeaponModuleConfig not found for {}!", weaponName);
  return nullptr;
}

}  // namespace game
