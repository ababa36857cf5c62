#pragma once
#include "services/dialogs/NamedDialog.h"

namespace game {

// What happens to the player's data, where the law wants him to agree first.
class GDPRDialog : public NamedDialog {
 public:
  void Started() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "read", "continue"
};

}  // namespace game
