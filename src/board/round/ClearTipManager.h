#pragma once
#include "app/Singleton.h"

namespace game {

// After some seconds without a touch the game points at a block whose slide would clear a row.
class ClearTipManager : public Singleton<ClearTipManager> {
 public:
  int LastHintId = -1;  // the cell of the block it pointed at last; -1 after each slide

  void CheckClearTip(double seconds);  // each frame of the player's turn
  void ResetClearTipTime();            // at each touch
  void ShowClearTipOnSessionResume();  // as soon as it is his turn
  void PlayerHasSlid(int cell);        // perhaps the block that it had pointed at

 private:
  double _clearTipTime = 0;
  static bool MayShowTip();
  void ShowTip();
};

}  // namespace game
