/*
 * Lets dusk fall while the rain animation plays, then clears the sky and tells the caller, both at
 * the moment when the rain ends.
 */
#include "minigames/fire/RainCloud.h"

#include "minigames/lever/Act.h"
#include "motion/Tween.h"
#include "services/audio/ManagerAudio.h"

namespace game {

void RainCloud::Appear(std::function<void()> hasRained) {
  constexpr float duskSeconds = 0.5f, clearingSeconds = 0.8f;
  // Set before it is shown, so that the dusk does not appear at full strength for a moment.
  dusk->alpha = 0;
  dusk->Show();
  Start(engine::Tween::Fade(*dusk, 1, duskSeconds));
  cloud->Owner().Show();
  cloud->StopAnimation();
  Act(*cloud, "rain_cloud", false, [this, hasRained = std::move(hasRained)] {
    Start(engine::Tween::Fade(*dusk, 0, clearingSeconds));
    if (hasRained) hasRained();
  });
  ManagerAudio::PlaySound("rain_cloud");
}

}  // namespace game
