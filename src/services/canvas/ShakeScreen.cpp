#include "services/canvas/ShakeScreen.h"

#include "app/Messenger.h"
#include "motion/Tween.h"
#include "services/phone/ManagerVibrator.h"

namespace game {

namespace {

constexpr std::string_view shakeChess = "SHAKE_CHESS";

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

void ShakeScreen::SetShakeActive(const int& amount, const std::string& type) {
  Vibrate(type);
  engine::Tweens::Stop(shakeChess);
  GoHome();  // the hit may come into another one
  auto reach = static_cast<float>(amount);
  Start(engine::Tween::Shake(Owner(), {reach, reach}, duration).Named(shakeChess).Then([this] { GoHome(); }));
}

void ShakeScreen::GoHome() { Owner().SetPosition(_originalPosition); }

}  // namespace game
