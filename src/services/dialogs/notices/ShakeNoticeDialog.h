#pragma once
#include "services/dialogs/NamedDialog.h"

namespace game {

// Tells the player that vibration was switched off for him, and offers to switch it on again.
class ShakeNoticeDialog : public NamedDialog {
 public:
  bool Operate(std::string_view operation, std::string_view argument) override;  // "turn_it_on"
};

}  // namespace game
