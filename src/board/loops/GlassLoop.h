#pragma once
#include "board/loops/BaseGameLoop.h"

namespace game {

// The board in depth, a level against the clock: it is won when enough rows are cleared, and lost when the
// time is up or the stack reaches the top.
class GlassLoop : public BaseGameLoop {
 public:
  void ReceiveInput(const game::Move& move) override;

 protected:
  void Init() override;
  engine::Task<> GameStart(bool isRestart) override;
  engine::Task<> MoveEndAction() override;
  engine::Task<> LoseRound() override;
  std::string_view LogName() const override { return "GameLoop"; }

 private:
  bool _isOver = false;

  static bool IsDecided();
  engine::Task<> AddBlocks();
  engine::Task<> End();
  engine::Task<> WinRound();
};

}  // namespace game
