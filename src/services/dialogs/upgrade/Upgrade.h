#pragma once
#include "base/Fields.h"
#include "controls/Button.h"
#include "scene/Object.h"

namespace game {

// Asks the player at the start of a scene to get the newest version. He may say no until a certain day.
class Upgrade : public engine::Component, public engine::Operator {
 public:
  engine::Ref<engine::Object> upgradeWindow, cancelButton;
  Fields(upgradeWindow, cancelButton)

  void Started() override { UpgradeVersion(); }
  bool UpgradeVersion();  // true when this version will do; else it asks
  bool Operate(std::string_view operation, std::string_view argument) override;  // "upgrade", "later"
};

}  // namespace game
