#pragma once
#include <string_view>

#include "services/dialogs/NamedDialog.h"

namespace game {

// The player is offline and the remote rules want him to know. It asks every few seconds whether the
// connection is back and then goes away by itself.
class NoInternetConnectionDialog : public NamedDialog {
 public:
  engine::Ref<engine::Object> quitButton, fixButton, cancelButton;
  Fields(quitButton, fixButton, cancelButton)

  // What the player may do about it: "force_quit" leaves him no way to play on.
  void Opened(std::string_view source, std::string_view strategy);
  void Started() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "quit", "fix", "cancel"

 private:
  engine::Task<> CloseWhenBack();
};

}  // namespace game
