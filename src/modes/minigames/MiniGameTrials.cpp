#include "modes/minigames/MiniGameTrials.h"

#include "host/PlatformBridge.h"

namespace game {

const MiniGameTrials::Trial* MiniGameTrials::Running(MiniGameType game) {
  const Trial& trial = Instance().Of(game);
  return trial.isOn && PlatformBridge::isDebug() ? &trial : nullptr;
}

}  // namespace game
