#pragma once
#include "services/dialogs/NamedDialog.h"

namespace game {

// A page without buttons: the player has some time to read it, and after a tap it goes on sooner.
class BriefPage : public NamedDialog {
 public:
  bool Operate(std::string_view operation, std::string_view argument) override;

 protected:
  engine::Task<> BeRead(double seconds);

 private:
  bool _isRead = false;
};

}  // namespace game
