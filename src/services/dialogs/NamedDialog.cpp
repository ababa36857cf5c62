#include "services/dialogs/NamedDialog.h"

#include "services/dialogs/ManagerDialog.h"

namespace game {

void NamedDialog::Close() {
  std::string_view name = ManagerDialog::NameOf(Owner());
  if (!name.empty()) return ManagerDialog::Close(name, this);
  PlayCloseAnim([dialog = engine::Ref(&Owner())] {  // it stood in its scene from the start
    if (dialog) dialog->Destroy();
  });
}

bool NamedDialog::Operate(std::string_view operation, std::string_view) {
  if (operation != "close") return false;
  Close();
  return true;
}

}  // namespace game
