#pragma once
#include <optional>

#include "app/timers/CountDownTimer.h"
#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"
#include "state/PlayerProfile.h"

namespace game {

// Asks a new player once whether he knows such games. His answer has a say in how hard the rows are. It waits
// ten seconds below the board, unless the remote configuration insists on an answer.
class AskUserAbilityDialog : public NamedDialog {
 public:
  engine::Ref<engine::Object> mask;
  engine::Ref<engine::Label> countDownText;
  Fields(mask, countDownText)

  static bool IsDue();  // he hasn't been asked yet, and is to be

  void Started() override;
  void Destroyed() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "pro", "new"

 private:
  void End(std::string_view answer);
  engine::Ref<engine::Object> _level;  // Kip and his level stay bright while the board is dimmed
  std::optional<CountDownTimer> _timer;
};

}  // namespace game
