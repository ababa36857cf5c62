#pragma once
#include "board/loops/BaseGameLoop.h"

namespace game {

// The board of the mini games with a lever. No row rises after a slide: the scene may ask for one, also while
// the player drags a block, and then the drag is dropped before anything falls. Today's scenes don't.
class BonusGameLoop : public BaseGameLoop {
 public:
  void AskForRow();
  bool UserCanMove() const override;
  void ReceiveInput(const game::Move& move) override;
  void ChangeBlockType(const Block& changed) override;

 protected:
  void Init() override;
  engine::Task<> GameStart(bool isRestart) override;
  engine::Task<> MoveEndAction() override;
  engine::Task<> BeforeFall() override;
  std::string_view LogName() const override { return "BonusGameLoop"; }

 private:
  bool _isRowDue = false;  // it has been asked for
  bool _isRising = false;  // and is on its way

  engine::Task<> AddBlocks();
};

}  // namespace game
