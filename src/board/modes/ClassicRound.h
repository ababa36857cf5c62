#pragma once
#include "board/modes/GameMode.h"

namespace game {

// The endless main game: a row rises after each slide until the stack reaches the top. Everything in it is
// the player's own.
class ClassicRound final : public GameMode {
 public:
  bool HasHomePage() const override { return true; }
};

}  // namespace game
