#include "state/player/PlayerSwitches.h"

#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr std::string_view notOffered = "dontShow";
constexpr Stored<std::string> music{PlayerSwitches::musicKey}, vibration{"VIBRATE_SWITCH"};
constexpr Stored<int> turnedOff{"TURN_OFF_VIBRATE_FLAG", Belongs::ToMainGame};
constexpr Stored<int> hints{"HINT_SWITCH"}, notices{"NOTIFY_SWITCH"};

}  // namespace

bool PlayerSwitches::IsMusicOn() { return music.Get("on") == "on"; }

bool PlayerSwitches::IsVibrationOn() { return vibration.Get() == "on"; }
void PlayerSwitches::SwitchVibration(bool isOn) {
  vibration.Set(isOn ? "on" : "off");
  if (!isOn) turnedOff.Set(1);
}

bool PlayerSwitches::IsVibrationOffered() { return vibration.Get() != notOffered; }
void PlayerSwitches::OfferVibration(bool isOffered) {
  if (!isOffered) {
    vibration.Set(std::string(notOffered));
  } else if (!IsVibrationOffered()) {
    vibration.Set("on");
  }
}
bool PlayerSwitches::IsVibrationSet() { return !vibration.Get().empty(); }
bool PlayerSwitches::WasVibrationTurnedOff() { return turnedOff.Get() != 0; }

bool PlayerSwitches::AreHintsOn() { return hints.Get(1) == 1; }
void PlayerSwitches::SwitchHints(bool isOn) { hints.Set(isOn ? 1 : 0); }

bool PlayerSwitches::WantsNotices() { return notices.Get(1) == 1; }
void PlayerSwitches::SwitchNotices(bool isOn) { notices.Set(isOn ? 1 : 0); }

}  // namespace game
