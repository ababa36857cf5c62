/*
 * Fetches the main game's line strategy from two topics, partly as raw text and partly as parsed
 * records, and the weapon experiment from a third. The module_lib entry is served both ways. Only
 * the strategy switch also uses local data, which can override what the topic says.
 */
#include "host/PlatformBridge.h"
#include "host/beans/LineStrategy.h"
#include "host/topics/Topic.h"
#include "host/topics/VantorManager.h"
#include "state/ManagerLocalData.h"

namespace game {

namespace {

constexpr std::string_view stayedOnKey = "MainGameStrategySwitchKey";

const char strategyTopic[] = "topic-8w727xysx";
const char libraryTopic[] = "topic-8w60in6cv";

}  // namespace

MainGameStrategySwitchBean VantorManager::GetMainGameStrategySwitchBean() {
  auto bean = Topic(strategyTopic).Whole<MainGameStrategySwitchBean>("settings");
  // Once on, it stays on for this installation.
  if (ManagerLocalData::HaveData(stayedOnKey)) {
    // What counts is that the key exists, not the number stored under it.
    bean.StrategySwitch = true;
  } else if (bean.StrategySwitch) {
    // Written only when the topic itself says on; until then the switch follows the topic on each
    // read.
    ManagerLocalData::SetInt(stayedOnKey, 1);
  }
  return bean;
}

// The strategy's own language: the line strategy reads these texts.
std::string VantorManager::GetMainGameMacroStrategyString() {
  return PlatformBridge::GetVantorConfigTopicX(strategyTopic, "macro_strategy");
}
std::string VantorManager::GetMainGameMicroStrategyString() {
  return PlatformBridge::GetVantorConfigTopicX(strategyTopic, "micro_strategy");
}
std::string VantorManager::GetMainGameScriptLibString() {
  return PlatformBridge::GetVantorConfigTopicX(libraryTopic, "script_lib");
}
std::string VantorManager::GetMainGameWeaponModuleString() {
  return PlatformBridge::GetVantorConfigTopicX(libraryTopic, "module_lib");
}

int VantorManager::GetMainGameStrategyCaseId() { return Topic(strategyTopic).CaseId(); }

MainGameWeaponModuleBean VantorManager::GetMainGameWeaponModuleBean() {
  MainGameWeaponModuleBean bean;
  // The same entry that GetMainGameWeaponModuleString hands out as text, here read into
  // WeaponItems.
  Topic(libraryTopic).Read("module_lib", bean.WeaponItems);
  return bean;
}

MainGameWeaponLib VantorManager::GetMainGameWeaponLib() {
  MainGameWeaponLib bean;
  Topic(libraryTopic).Read("weapon_lib", bean.WeaponLibItems);
  return bean;
}

WeaponExperimentBean VantorManager::GetWeaponExperimentBean() {
  Topic topic("topic-903aqcwc4");
  WeaponExperimentBean bean{.CaseId = topic.CaseId()};
  topic.Read("unlocked_weapon", bean.WeaponUnlockStrategyBean);
  return bean;
}

}  // namespace game
