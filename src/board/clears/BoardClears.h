#pragma once
#include <array>
#include <vector>

#include "board/rules/Rules.h"

namespace game {

struct PlayedRound;

// Takes blocks off the board: full rows with their score, what bronze and gold do then, and the plain clears
// of tools and second chances. The rules stand in board/rules; here they meet the round's counts and its
// record.
class BoardClears {
 public:
  // Worth is what blocks are worth now. When the round is played again, its record says what a cell was.
  static rules::Clear ClearFullRows(const PlayedRound& round, rules::Worth worth);
  // Where nobody collects ice, a thawed block is a plain one.
  static void ForgetThawedIce(std::vector<Block>& cleared);
  static std::vector<int> ClearTopRow(const PlayedRound& round);  // the row it took; none on an empty board
  // Away with the blocks in these cells; ice doesn't protect them.
  static void RemoveCells(const PlayedRound& round, const std::vector<int>& cells);
  // The same, but a frozen block only loses its ice.
  static void HitCells(const PlayedRound& round, const std::vector<int>& cells);

  struct BronzeCut {
    std::vector<Block> newBlocks;
    std::vector<std::array<int, 2>> pairs;  // the cells of a block that was cut and of its second piece
  };
  static BronzeCut SplitBronzeNeighbours(const PlayedRound& round, const Block& bronze);

  struct GoldTargets {
    std::vector<int> most, second;  // the cells of the most common colour and of the next one
  };
  static GoldTargets FindGoldTargets(const PlayedRound& round);

  struct GoldClear {
    int score = 0, frozen = 0;
  };
  static GoldClear ClearGoldTargets(const PlayedRound& round, const std::vector<int>& cells, int worthOfCell);
  static GoldClear ClearSecondGoldTargets(const PlayedRound& round, const std::vector<int>& cells,
                                          int worthOfCell);
};

}  // namespace game
