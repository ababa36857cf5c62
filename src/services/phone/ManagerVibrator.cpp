/*
 * Turns a moment of the game into a vibration. PatternOf finds the moment's pattern in the shared
 * vibrations, and VibratorStart plays it in one of two ways: as a row of taps that a coroutine
 * times itself, or as a whole pattern handed to the platform in one call. Both ways, and
 * DoVibrator, do nothing while the player's switch is off.
 */
#include "services/phone/ManagerVibrator.h"

#include <fmt/ranges.h>

#include "base/Clock.h"
#include "host/PlatformBridge.h"
#include "host/Vibrations.h"
#include "state/GameGlobals.h"
#include "state/ModeOfPlay.h"
#include "state/player/PlayerSwitches.h"

namespace game {

namespace {

using Pattern = Vibrations::Pattern;

// In the order of the moments; the rise of several rows has no vibration of its own.
constexpr Pattern Vibrations::*patterns[] = {&Vibrations::remove,
                                             &Vibrations::combo,
                                             &Vibrations::special_gold,
                                             &Vibrations::special_blue_select,
                                             &Vibrations::special_blue_split,
                                             &Vibrations::bestscore_ingame,
                                             &Vibrations::bestscore_roundover,
                                             &Vibrations::move,
                                             &Vibrations::roundover,
                                             &Vibrations::play,
                                             &Vibrations::replay,
                                             &Vibrations::upward,
                                             nullptr,
                                             &Vibrations::event_items_collect,
                                             &Vibrations::event_move,
                                             &Vibrations::event_remove,
                                             &Vibrations::bomber,
                                             &Vibrations::hammer,
                                             &Vibrations::shuffle};
// The mode's number is the index into patterns, so a new mode needs its entry at the same place in
// both lists. A null entry gives the empty pattern, which is static so that the reference stays
// valid.
const Pattern& PatternOf(eVibratorMode mode) {
  static const Pattern still;
  auto pattern = patterns[static_cast<size_t>(mode)];
  return pattern ? (*vibrations).*pattern : still;
}

// The platform takes lists as text: 10 and 20 become "10,20".
std::string Listed(const auto& numbers) { return fmt::format("{}", fmt::join(numbers, ",")); }

}  // namespace

bool ManagerVibrator::IsVibratorSwitchOn() { return PlayerSwitches::IsVibrationOn(); }

bool ManagerVibrator::IsHaveVibratorMode(eVibratorMode mode) const { return !PatternOf(mode).parts.empty(); }
bool ManagerVibrator::IsUseHapticFeedback() const { return vibrations->AreTaps(); }

void ManagerVibrator::VibratorStart(eVibratorMode mode) {
  if (!IsVibratorSwitchOn()) return;
  const Pattern& pattern = PatternOf(mode);
  if (IsUseHapticFeedback()) {
    // Without parts the loop ends at once, so this way needs no check for an empty pattern.
    Run(HapticFeedback(pattern.parts));
  } else if (!pattern.parts.empty()) {
    PlatformBridge::AndroidVibratorStart(Listed(pattern.parts), Listed(pattern.strengths),
                                         std::to_string(pattern.repeat));
  }
}

void ManagerVibrator::VibratorStart(eVibratorMode mode, eVibratorMode inGoalLevels) {
  bool hasGoal = ModeOfPlay::Current().HasGoal();
  // The goal moment is used only if it has parts; otherwise a level with a goal falls back to the
  // plain one.
  VibratorStart(hasGoal && IsHaveVibratorMode(inGoalLevels) ? inGoalLevels : mode);
}

void ManagerVibrator::DoVibrator(int duration, int amplitude) {
  if (IsVibratorSwitchOn()) PlatformBridge::doRibrator(duration, amplitude);
}

// Takes the taps by value, so the coroutine has its own copy across the waits. With 3, 50, 0, 100,
// 4 it taps 3, waits 0.05 seconds, skips the tap for 0, waits 0.1 seconds, taps 4 and ends.
engine::Task<> ManagerVibrator::HapticFeedback(std::vector<int64_t> taps) {
  for (size_t i = 0; i < taps.size(); i += 2) {
    if (taps[i] > 0) PlatformBridge::HapticFeedback(static_cast<int>(taps[i]));
    // An odd count leaves the last tap without a pause, hence the check.
    if (i + 1 < taps.size()) co_await engine::UnscaledSeconds(static_cast<double>(taps[i + 1]) / 1000);
  }
}

}  // namespace game
