/*
 * Shows one of two objects, the offer to upgrade or the word that more is coming, depending on
 * AppVersion::IsOutdated. A tap on "upgrade" closes the dialog and opens the market; other
 * operations go to NamedDialog.
 */
#include "services/dialogs/upgrade/UpgradeGameTipDialog.h"

#include "host/PlatformBridge.h"
#include "services/dialogs/upgrade/AppVersion.h"

namespace game {

void UpgradeGameTipDialog::Started() {
  bool isOutdated = AppVersion::IsOutdated();
  if (upgrade) upgrade->Show(isOutdated);
  if (comingSoon) comingSoon->Show(!isOutdated);
}

bool UpgradeGameTipDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation != "upgrade") return NamedDialog::Operate(operation, argument);
  Close();
  PlatformBridge::gotoMarket();
  return true;
}

}  // namespace game
