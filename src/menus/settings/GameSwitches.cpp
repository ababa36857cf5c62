#include "menus/settings/GameSwitches.h"

#include "services/audio/ManagerAudio.h"
#include "services/phone/ManagerVibrator.h"
#include "state/neighbours/Reports.h"
#include "state/player/PlayerSwitches.h"

namespace game {

using engine::Json;

namespace {

void Report(std::string_view event, bool isOn) {
  Reports::Get().CountEvent(event);
  Reports::Get().Event(event, Json::Object({{"status", isOn ? 0 : 1}}));
}

}  // namespace

bool GameSwitches::IsOn(std::string_view what) {
  if (what == "music") return ManagerAudio::IsMusicOn();
  if (what == "sound") return ManagerAudio::AreSoundsOn();
  if (what == "vibrate") return ManagerVibrator::IsVibratorSwitchOn();
  if (what == "hint") return PlayerSwitches::AreHintsOn();
  return what == "notify" && PlayerSwitches::WantsNotices();
}

void GameSwitches::Turn(std::string_view what, bool isOn) {
  if (what == "music") {
    ManagerAudio::SwitchMusic(isOn);
    Report("click_music", isOn);
  } else if (what == "sound") {
    ManagerAudio::SwitchSounds(isOn);
    Report("click_sound", isOn);
  } else if (what == "vibrate") {
    PlayerSwitches::SwitchVibration(isOn);
    if (!isOn) Reports::Get().RuleEvent("vibration_turned_off");
    Report("click_vibrate", isOn);
  } else if (what == "hint") {
    PlayerSwitches::SwitchHints(isOn);
    Reports::Get().Event("Hint_Switch", Json::Object({{"SwitchAfterChanged", isOn ? "true" : "false"}}));
  } else if (what == "notify") {
    PlayerSwitches::SwitchNotices(isOn);
  }
}

}  // namespace game
