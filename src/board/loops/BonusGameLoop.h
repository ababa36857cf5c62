#pragma once
#include "board/loops/BaseGameLoop.h"

namespace game {

// The board of the mini games with a lever. No row rises after a slide: the scene asks for rows, also while
// the player drags a block, and then the drag is dropped before anything falls.
class BonusGameLoop : public BaseGameLoop {
 public:
  void AddBlocksAction();  // the scene asks for a row
  bool UserCanMove() const override;
  void ReceiveInput(const game::Move& move) override;
  void ChangeBlockType(const Block& changed) override;

 protected:
  void Init() override;
  engine::Task<> GameStart(bool isRestart) override;
  engine::Task<> MoveEndAction() override;
  engine::Task<> BeforeFall() override;

 private:
  bool _addBlocksByCameraLock = false;  // a row has been asked for
  bool _isRising = false;               // and is on its way

  engine::Task<> AddBlocks();
};

}  // namespace game
