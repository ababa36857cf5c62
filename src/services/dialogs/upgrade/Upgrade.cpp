/*
 * Shows an upgrade window when the app is outdated and answers its buttons. The cancel button is
 * hidden once AppVersion::MustUpgrade is true. UpgradeVersion returns false for an outdated app
 * even if no window is set.
 */
#include "services/dialogs/upgrade/Upgrade.h"

#include "host/PlatformBridge.h"
#include "services/dialogs/upgrade/AppVersion.h"

namespace game {

bool Upgrade::UpgradeVersion() {
  if (!AppVersion::IsOutdated()) return true;
  if (cancelButton) cancelButton->Show(!AppVersion::MustUpgrade());
  if (upgradeWindow) upgradeWindow->Show();
  return false;
}

bool Upgrade::Operate(std::string_view operation, std::string_view) {
  if (operation == "upgrade") {
    // The window stays up while the market opens.
    PlatformBridge::gotoMarket();
  } else if (operation == "later" && upgradeWindow) {
    upgradeWindow->Hide();
  } else {
    return false;
  }
  return true;
}

}  // namespace game
