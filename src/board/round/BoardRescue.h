#pragma once
#include "board/rules/Board.h"

namespace game {

// Help for a player whose board is nearly full: for a video long blocks are broken, and for some slides
// afterwards no new rows rise.
class BoardRescue {
 public:
  static bool MayBeOffered();  // once a round, when there is a video
  // The player has been rewarded.
  static void BreakOneBlock();
  static void SplitAllBlocks();

  // The player goes on: on the board as it was before, if the offer has touched it. A gold block that has not
  // been cleared then is plain.
  static void End(const Board* previous, bool hasClearedGold);

 private:
  static void HoldRows();
};

}  // namespace game
