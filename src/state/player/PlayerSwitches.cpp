#include "state/player/PlayerSwitches.h"

#include "state/ManagerLocalData.h"

namespace game {

namespace {

constexpr std::string_view vibrationKey = "VIBRATE_SWITCH", turnedOffKey = "TURN_OFF_VIBRATE_FLAG",
                           noticesKey = "NOTIFY_SWITCH";
constexpr std::string_view notOffered = "dontShow";

std::string Vibration() { return ManagerLocalData::GetStringData(vibrationKey); }

}  // namespace

bool PlayerSwitches::IsMusicOn() { return ManagerLocalData::GetStringData(musicKey, "on") == "on"; }

bool PlayerSwitches::IsVibrationOn() { return Vibration() == "on"; }
void PlayerSwitches::SwitchVibration(bool isOn) {
  ManagerLocalData::SetStringData(vibrationKey, isOn ? "on" : "off");
  if (!isOn) ManagerLocalData::SetIntData(turnedOffKey, 1);
}

bool PlayerSwitches::IsVibrationOffered() { return Vibration() != notOffered; }
void PlayerSwitches::OfferVibration(bool isOffered) {
  if (!isOffered) {
    ManagerLocalData::SetStringData(vibrationKey, notOffered);
  } else if (!IsVibrationOffered()) {
    ManagerLocalData::SetStringData(vibrationKey, "on");
  }
}
bool PlayerSwitches::IsVibrationSet() { return !Vibration().empty(); }
bool PlayerSwitches::WasVibrationTurnedOff() { return ManagerLocalData::GetIntData(turnedOffKey) != 0; }

bool PlayerSwitches::WantsNotices() { return ManagerLocalData::GetIntData(noticesKey, 1) == 1; }
void PlayerSwitches::SwitchNotices(bool isOn) { ManagerLocalData::SetInt(noticesKey, isOn ? 1 : 0); }

}  // namespace game
