#include "menus/home/MainMenuDialog.h"

#include "modes/collection/CollectionRegistry.h"
#include "services/dialogs/DialogController.h"
#include "state/neighbours/Reports.h"

namespace game {

void MainMenuDialog::Count(std::string_view event) {
  for (std::string_view topic : {"jrypr-1anc2nuzr", "slqyr-6o51b122k"})
    Reports::Get().TopicEvent(topic, event);
}

void MainMenuDialog::Created() { collectionTab->Show(CollectionRegistry::HasAny()); }

bool MainMenuDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "collection") return DialogController::Open("CollectionDialog", "menu"), true;
  if (operation != "back") return NamedDialog::Operate(operation, argument);
  Count("menu_back_button_click");
  Close();
  return true;
}

}  // namespace game
