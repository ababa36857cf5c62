/*
 * Switches vibration on when the player taps "turn_it_on", then saves and closes; other operations
 * go to NamedDialog.
 */
#include "services/dialogs/notices/ShakeNoticeDialog.h"

#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/player/PlayerSwitches.h"

namespace game {

bool ShakeNoticeDialog::Operate(std::string_view operation, std::string_view argument) {
  LogHelper::Log(operation, false);
  if (operation != "turn_it_on") return NamedDialog::Operate(operation, argument);
  PlayerSwitches::SwitchVibration(true);
  // Saving comes after the switch so that the saved data can include it.
  ManagerLocalData::SaveData();
  Close();
  return true;
}

}  // namespace game
