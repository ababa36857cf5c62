#pragma once
#include <vector>

#include "board/model/BoardTables.h"

namespace game {

// Blocks that get in the way while the round goes well: ice lies on a plain block and takes a clear of its
// own; a stone can't be pushed.
class Obstacles {
 public:
  // Freezes blocks when it is time; their cells, mostly none.
  static std::vector<int> PickIceBlocks();
  static int CountLayeredBlocks();
  static std::vector<int> PickStoneBlock();  // the cell of a new stone
  static bool IsStoneLimitReached();
  static int FirstBronzeCell();  // -1: there is none

  static void ResetObstacles() { _stepsSinceIce = 0; }

 private:
  static std::vector<int> PickClassic();
  static std::vector<int> PickIceBlocksNewMode();
  static const LevelItem* IceLevel();
  inline static int _stepsSinceIce = 0;  // slides
};

}  // namespace game
