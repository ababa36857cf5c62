#include "minigames/lever/LeverEffects.h"

#include <fmt/format.h>

#include <algorithm>

#include "services/audio/ManagerAudio.h"

namespace game {

void LeverEffects::ShowComboEff(int combo) {
  constexpr int greatest = 5;
  if (combo > 1) ManagerAudio::PlaySound(fmt::format("praise_{}", std::min(combo, greatest)));
}

}  // namespace game
