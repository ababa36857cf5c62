#pragma once
#include <span>
#include <vector>

#include "board/model/BoardTables.h"
#include "board/rules/Board.h"

namespace game {

struct IcePlan;
struct PlayedRound;

// Blocks that get in the way while the round goes well: ice lies on a plain block and takes a clear of its
// own; a stone can't be pushed.
class Obstacles {
 public:
  // How much ice there is, and for whom.
  struct IceRules {
    const IcePlan& plan;
    std::span<const LevelItem> levels;  // the classic way, where the configuration has none of its own
    int score = 0, rounds = 0;          // the player's
  };
  // Freezes blocks when it is time; their cells, mostly none.
  static std::vector<int> PickIceBlocks(const PlayedRound& round, const IceRules& rules);
  static std::vector<int> FreezeAsRecorded(const PlayedRound& round);
  static int CountLayeredBlocks(const Board& board);

  struct StoneRules {
    int rowsBetween = 0;           // at least, from one stone to the next
    int most = 0;                  // on the board, and as many below it
    std::span<const Row> waiting;  // below the board
  };
  // The cell of a new stone, after so many rows since the last one.
  static std::vector<int> PickStoneBlock(const PlayedRound& round, const StoneRules& rules,
                                         int& rowsSinceLast);
  static int FirstBronzeCell(const Board& board);  // -1: there is none
  static void ResetObstacles() { _stepsSinceIce = 0; }

 private:
  static std::vector<int> PickClassic(const PlayedRound& round, const IceRules& rules);
  static std::vector<int> PickIceBlocksNewMode(const PlayedRound& round, const IceRules& rules);
  inline static int _stepsSinceIce = 0;  // slides
};

}  // namespace game
