/*
 * Reports that the privacy notice was shown and which button was tapped. "read" opens the privacy
 * page and leaves the dialog up, while "continue" passes the consent to PlatformBridge and closes.
 */
#include "services/dialogs/notices/GDPRDialog.h"

#include "host/PlatformBridge.h"
#include "state/neighbours/Reports.h"

namespace game {

void GDPRDialog::Started() { Reports::Get().Event("GDPR_Alert_Show"); }

bool GDPRDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "read") {
    PlatformBridge::ShowPrivacy();
    Reports::Get().Event("GDPR_Alert_Read_Click");
  } else if (operation == "continue") {
    PlatformBridge::SetGDPRGranted(true);
    Reports::Get().Event("GDPR_Alert_Continue_Click");
    Close();
  } else {
    // The base class handles "close" and returns false for what it doesn't know.
    return NamedDialog::Operate(operation, argument);
  }
  return true;
}

}  // namespace game
