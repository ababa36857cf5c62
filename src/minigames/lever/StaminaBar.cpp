#include "minigames/lever/StaminaBar.h"

#include <utility>

namespace game {

void StaminaBar::Set(float share, Mood mood) {
  if (bar) bar->Set(share);
  if (std::exchange(_mood, mood) == mood || !fill) return;
  fill->SetSprite(looks.at(static_cast<size_t>(mood)));
}

}  // namespace game
