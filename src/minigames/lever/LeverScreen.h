#pragma once
#include <string_view>

#include "screen/board/DragLights.h"
#include "screen/board/GamePlayDialog.h"

namespace game {

// The board of a game with a lever: a stack far higher than the screen, into which the world sinks. Its
// blocks come into sight from below; some of them turn into what the level is made harder or easier with.
class LeverScreen : public GamePlayDialog {
 public:
  int firstRows = 13;  // in sight when the round begins, unless the configuration says so
  Fields(blockGroup, lights, easeEff, firstRows)

  void Started() override;
  void EachFrame(double seconds) override;
  void StartGame(const Board* continued) override;
  void CheckDeadWarning() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "leave"

 protected:
  void Laid(BlockItem& item) override;

 private:
  engine::Task<> LayStack();
  int FirstRowInSight() const;
  void Judge(int row);
  int _judged = 0;  // from this row up it is decided what each block is
};

}  // namespace game
