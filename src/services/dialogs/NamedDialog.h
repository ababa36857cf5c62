#pragma once
#include "services/dialogs/BaseDialog.h"

namespace game {

// A dialog that opens by its name, one of each at a time. By itself it has a text and buttons that close it;
// one that can do more derives from it.
class NamedDialog : public BaseDialog {
 public:
  // Opened while it is there, most begin anew; one that stays as it is says so here.
  static constexpr bool staysWhenOpenedAgain = false;

  void Close();
  // A tap on "close" closes it; a dialog with more buttons overrides this and asks here last.
  bool Operate(std::string_view operation, std::string_view argument) override;
};

}  // namespace game
