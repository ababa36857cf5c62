#pragma once
#include "board/modes/GameMode.h"

namespace game {

// The endless main game: a row rises after each slide until the stack reaches the top. Everything in it is
// the player's own.
class ClassicRound final : public GameMode {
 public:
  void AddLoop(engine::Object& screen) const override;
  Row TakeRow(WaitingRows& waiting) const override;
  void PrepareRow(WaitingRows& waiting) const override;
  engine::Task<> Freeze(const RoundSteps& steps) const override;
  bool HasHomePage() const override { return true; }
};

}  // namespace game
