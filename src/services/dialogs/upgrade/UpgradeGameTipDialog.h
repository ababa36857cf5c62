#pragma once
#include "services/dialogs/NamedDialog.h"

namespace game {

// There is no level for today: a newer version may have one, else more are on their way.
class UpgradeGameTipDialog : public NamedDialog {
 public:
  engine::Ref<engine::Object> upgrade, comingSoon;
  Fields(upgrade, comingSoon)

  void Started() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "upgrade"
};

}  // namespace game
