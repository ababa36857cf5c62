#include "menus/home/MainMenuDialog.h"

#include "menus/home/MenuCounts.h"
#include "modes/collection/CollectionRegistry.h"
#include "services/dialogs/DialogController.h"

namespace game {

void MainMenuDialog::Created() { collectionTab->Show(CollectionRegistry::HasAny()); }

bool MainMenuDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "collection") return DialogController::Open("CollectionDialog", "menu"), true;
  if (operation != "back") return NamedDialog::Operate(operation, argument);
  CountInMenus("menu_back_button_click");
  Close();
  return true;
}

}  // namespace game
