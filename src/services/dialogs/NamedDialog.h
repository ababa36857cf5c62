#pragma once
#include <string>

#include "services/dialogs/BaseDialog.h"

namespace game {

// A dialog that ManagerDialog knows by a plain name. By itself it has a text and buttons that close it; one
// that can do more derives from it.
class NamedDialog : public BaseDialog {
 public:
  std::string dialog;  // its name there
  Fields(dialog)

  void Close();
  bool Operate(std::string_view operation, std::string_view argument) override;
};

}  // namespace game
