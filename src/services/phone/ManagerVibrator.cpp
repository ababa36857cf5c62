#include "services/phone/ManagerVibrator.h"

#include <fmt/ranges.h>

#include "base/Clock.h"
#include "host/PlatformBridge.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/ModeOfPlay.h"
#include "state/player/PlayerSwitches.h"

namespace game {

namespace {

struct Pattern {
  std::vector<int64_t> parts;
  std::string amplitudes;
  int repeat = -1;
};
Pattern PatternOf(eVibratorMode mode) {
  Pattern pattern;
  pattern.parts = VantorConfig::Instance().GetShakeStrategyByMode(static_cast<int>(mode), pattern.amplitudes,
                                                                  pattern.repeat);
  return pattern;
}

}  // namespace

bool ManagerVibrator::IsVibratorSwitchOn() { return PlayerSwitches::IsVibrationOn(); }

bool ManagerVibrator::IsHaveVibratorMode(eVibratorMode mode) const { return !PatternOf(mode).parts.empty(); }
bool ManagerVibrator::IsUseHapticFeedback() const { return VantorConfig::Instance().IsUseHapticFeedback(); }

void ManagerVibrator::VibratorStart(eVibratorMode mode) {
  if (!IsVibratorSwitchOn()) return;
  Pattern pattern = PatternOf(mode);
  if (IsUseHapticFeedback()) {
    Run(HapticFeedback(std::move(pattern.parts)));
  } else if (!pattern.parts.empty()) {
    PlatformBridge::AndroidVibratorStart(fmt::format("{}", fmt::join(pattern.parts, ",")), pattern.amplitudes,
                                         std::to_string(pattern.repeat));
  }
}

void ManagerVibrator::VibratorStart(eVibratorMode mode, eVibratorMode inGoalLevels) {
  bool hasGoal = ModeOfPlay::Current().HasGoal();
  VibratorStart(hasGoal && IsHaveVibratorMode(inGoalLevels) ? inGoalLevels : mode);
}

void ManagerVibrator::DoVibrator(int duration, int amplitude) {
  if (IsVibratorSwitchOn()) PlatformBridge::doRibrator(duration, amplitude);
}

engine::Task<> ManagerVibrator::HapticFeedback(std::vector<int64_t> taps) {
  for (size_t i = 0; i < taps.size(); i += 2) {
    if (taps[i] > 0) PlatformBridge::HapticFeedback(static_cast<int>(taps[i]));
    if (i + 1 < taps.size()) co_await engine::UnscaledSeconds(static_cast<double>(taps[i + 1]) / 1000);
  }
}

}  // namespace game
