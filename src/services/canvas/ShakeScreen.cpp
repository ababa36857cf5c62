#include "services/canvas/ShakeScreen.h"

#include "buses/Announce.h"
#include "motion/Tween.h"

namespace game {

void ShakeScreen::Created() {
  On<BoardHit>(Owner(), [this](const BoardHit& hit) { Shake(hit); });
}

void ShakeScreen::Shake(const BoardHit& hit) {
  ManagerVibrator::Instance().VibratorStart(hit.vibration);
  engine::Tweens::Stop(BoardHit::event);
  GoHome();  // the hit may come into another one
  Start(engine::Tween::Shake(Owner(), {hit.reach, hit.reach}, duration).Named(BoardHit::event).Then([this] {
    GoHome();
  }));
}

void ShakeScreen::GoHome() { Owner().SetPosition(_originalPosition); }

}  // namespace game
