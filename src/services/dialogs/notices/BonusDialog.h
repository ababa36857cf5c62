#pragma once
#include "services/dialogs/NamedDialog.h"

namespace game {

// The board stands still while the player looks at it, and goes on when it closes.
class BonusDialog : public NamedDialog {
 public:
  void Created() override;
  void Destroyed() override;
};

}  // namespace game
