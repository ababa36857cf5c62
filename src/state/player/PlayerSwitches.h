#pragma once
#include <string_view>

namespace game {

// What the player has switched on and off in the settings, where several rooms ask. Each switch lasts from
// the next save on.
class PlayerSwitches {
 public:
  // Kept by the one who plays the music.
  static constexpr std::string_view musicKey = "MUSIC_ON_OFF";
  static bool IsMusicOn();

  static bool IsVibrationOn();
  static void SwitchVibration(bool isOn);
  // Some phones aren't to vibrate at all. Their players see no switch; when it comes back, it is on.
  static bool IsVibrationOffered();
  static void OfferVibration(bool isOffered);
  static bool IsVibrationSet();         // the player, or a rule, has seen to it
  static bool WasVibrationTurnedOff();  // at least once

  static bool AreHintsOn();  // for the next slide
  static void SwitchHints(bool isOn);

  static bool WantsNotices();  // from the phone, while the game is closed
  static void SwitchNotices(bool isOn);
};

}  // namespace game
