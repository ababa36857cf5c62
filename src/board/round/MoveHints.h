#pragma once
#include "app/Singleton.h"

namespace game {

// After some seconds without a touch the game points at a block whose slide would clear a row.
class MoveHints : public Singleton<MoveHints> {
 public:
  int lastHintedCell = -1;  // the cell of the block it pointed at last; -1 after each slide

  void TimePasses(double seconds);  // each frame of the player's turn
  void WaitAnew();                  // at each touch
  void ShowSoon();                  // as soon as it is his turn
  void PlayerHasSlid(int cell);     // perhaps the block that it had pointed at

 private:
  double _waited = 0;
  static bool MayShowTip();
  void ShowTip();
};

}  // namespace game
