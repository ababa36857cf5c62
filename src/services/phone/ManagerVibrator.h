#pragma once
#include <cstdint>
#include <vector>

#include "app/SingletonComponent.h"

namespace game {

// The moments that the player can feel in his hand.
enum class eVibratorMode {
  remove,
  combo,
  special_gold,
  special_blue_select,
  special_blue_split,
  bestscore_ingame,
  bestscore_roundover,
  move,
  roundover,
  play,
  replay,
  upward,
  upward_continuous,
  event_items_collect,
  event_move,
  event_remove,
  bomber,
  hammer,
  shuffle,
};

// Makes the phone vibrate while the player's switch is on. How each moment feels is decided remotely: as a
// pattern for the vibrator, or as a row of the short taps that a keyboard gives.
class ManagerVibrator : public SingletonComponent<ManagerVibrator> {
 public:
  static bool IsVibratorSwitchOn();
  void VibratorStart(eVibratorMode mode);
  // Levels with a goal may have a pattern of their own; without one they feel like the main game.
  void VibratorStart(eVibratorMode mode, eVibratorMode inGoalLevels);
  static void DoVibrator(int duration, int amplitude);  // just once, as long and as hard as the caller says
  bool IsHaveVibratorMode(eVibratorMode mode) const;    // else the caller takes the plainer moment
  bool IsUseHapticFeedback() const;

 private:
  // A tap and the milliseconds after it, in turn.
  static engine::Task<> HapticFeedback(std::vector<int64_t> taps);
};

}  // namespace game
