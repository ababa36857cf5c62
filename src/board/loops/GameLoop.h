#pragma once
#include "board/loops/BaseGameLoop.h"
#include "board/model/Demonstration.h"

namespace game {

// The endless main game. After each slide a row rises; when the stack reaches the top there may be a second
// chance, else the round is over.
class GameLoop : public BaseGameLoop {
 public:
  void Destroyed() override;

 protected:
  void Init() override;
  engine::Task<> GameStart(bool isRestart) override;
  engine::Task<> MoveEndAction() override;
  engine::Task<> UseTool() override;
  engine::Task<> BeforeEliminate() override;
  std::string_view LogName() const override { return "GameLoop"; }

 private:
  Demonstration& _demonstration = Demonstration::Current();
  bool _hasCleared = false;  // since the last slide

  engine::Task<> ShowGoal();
  void Grow();
  engine::Task<> InitStartBlocks();
  engine::Task<> AddBlocks();
  engine::Task<> Recover();
  engine::Task<> RecoverTo(int rows);
  engine::Task<> Demonstrate();
  engine::Task<> IdleOrEffectStart();
  void CountClears();
};

}  // namespace game
