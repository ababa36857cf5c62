#include "services/canvas/ShakeScreen.h"

#include <cmath>
#include <numbers>

#include "app/Messenger.h"
#include "base/Random.h"
#include "motion/Tween.h"
#include "services/phone/ManagerVibrator.h"

namespace game {

using engine::Tween;
using engine::Vec2;

namespace {

constexpr std::string_view shakeChess = "SHAKE_CHESS";
constexpr float swingsPerSecond = 15;

void Vibrate(std::string_view type) {
  constexpr std::pair<std::string_view, eVibratorMode> modes[] = {{"bomber", eVibratorMode::bomber},
                                                                  {"hammer", eVibratorMode::hammer},
                                                                  {"shuffle", eVibratorMode::shuffle}};
  for (auto [tool, mode] : modes)
    if (tool == type) ManagerVibrator::Instance().VibratorStart(mode);
}

}  // namespace

void ShakeScreen::Shown() {
  Messenger::AddListener<int, std::string>(shakeChess, {this, &ShakeScreen::SetShakeActive});
}
void ShakeScreen::Hidden() {
  Messenger::RemoveListener<int, std::string>(shakeChess, {this, &ShakeScreen::SetShakeActive});
}

// There and back in ever shorter swings, each somewhere else.
void ShakeScreen::SetShakeActive(const int& amount, const std::string& type) {
  Vibrate(type);
  engine::Object& shaken = Owner();
  engine::Tweens::Stop(shaken);
  int swings = std::max(2, static_cast<int>(duration * swingsPerSecond));
  float seconds = duration / static_cast<float>(swings);
  double angle = engine::Random::Shared().Real(0, 2 * std::numbers::pi);
  Tween row = Tween::Row(&shaken);
  for (int left = swings - 1; left > 0; --left) {
    float reach = static_cast<float>(amount * left) / static_cast<float>(swings - 1);
    Vec2 aside{static_cast<float>(std::cos(angle)) * reach, static_cast<float>(std::sin(angle)) * reach};
    row.Next(Tween::Move(shaken, _originalPosition + aside, seconds));
    angle += std::numbers::pi * engine::Random::Shared().Real(0.75, 1.25);
  }
  Start(std::move(row.Next(Tween::Move(shaken, _originalPosition, seconds))));
}

}  // namespace game
