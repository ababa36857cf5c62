#include "services/dialogs/NamedDialog.h"

#include "services/dialogs/ManagerDialog.h"

namespace game {

void NamedDialog::Close() { ManagerDialog::Close(ManagerDialog::NameOf(Owner()), this); }

bool NamedDialog::Operate(std::string_view operation, std::string_view) {
  if (operation != "close") return false;
  Close();
  return true;
}

}  // namespace game
