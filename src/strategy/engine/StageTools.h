#pragma once
#include <memory>

#include "strategy/engine/StrategyHelpers.h"

namespace game::GameStrategyModule {

class DefaultConditionsHelper;

inline constexpr const char* DefaultWeaponName = "base_random";  // a plain row
inline constexpr int DefaultBlockId = 1;

// What all stages of a decision need: the conditions that their rules name, what is remembered from round to
// round, chance and the log. Each can be replaced.
class StageTools {
 public:
  DefaultConditionsHelper& ConditionsHelper() { return *_conditions; }
  IPlayerPrefsHelper& PlayerPrefsHelper() { return *_playerPrefs; }
  IRandomHelper& RandomHelper() { return *_random; }
  ILogHelper& LogHelper() { return *_log; }
  void SetPlayPrefsHelper(std::unique_ptr<IPlayerPrefsHelper> helper) { _playerPrefs = std::move(helper); }
  void SetRandomHelper(std::unique_ptr<IRandomHelper> helper) { _random = std::move(helper); }
  void SetLogHelper(std::unique_ptr<ILogHelper> helper) { _log = std::move(helper); }

 protected:
  std::unique_ptr<IPlayerPrefsHelper> _playerPrefs = std::make_unique<DefaultPlayerPrefsHelper>();
  std::unique_ptr<IRandomHelper> _random = std::make_unique<DefaultRandomHelper>();
  std::unique_ptr<ILogHelper> _log = std::make_unique<DefaultLogHelper>();
  std::shared_ptr<DefaultConditionsHelper> _conditions;
};

}  // namespace game::GameStrategyModule
