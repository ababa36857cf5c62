#include "screen/decor/TurningMoon.h"

#include "motion/Tween.h"

namespace game {

void TurningMoon::Started() {
  constexpr float roundSeconds = 40;
  if (moon) Start(engine::Tween::Turn(*moon, -360, roundSeconds).By().With(engine::Ease::Linear).Endless());
}

}  // namespace game
