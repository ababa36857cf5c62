#pragma once
#include <array>
#include <vector>

#include "board/rules/Rules.h"

namespace game {

// Takes blocks off the board: full rows with their score, what bronze and gold do then, and the plain clears
// of tools and second chances. The rules stand in board/rules; here they meet the round's counts and its
// record.
class BoardClears {
 public:
  static rules::Clear EliminateFullRows();
  static std::vector<int> ClearTopRow();  // the row it took; none on an empty board
  // Away with the blocks in these cells; ice doesn't protect them.
  static void ClearCellsVariant(const std::vector<int>& cells);
  // The same, but a frozen block only loses its ice.
  static void ClearCells(const std::vector<int>& cells);

  struct BronzeCut {
    std::vector<Block> newBlocks;
    std::vector<std::array<int, 2>> pairs;  // the cells of a block that was cut and of its second piece
  };
  static BronzeCut SplitBronzeNeighbours(const Block& bronze);

  struct GoldTargets {
    std::vector<int> most, second;  // the cells of the most common colour and of the next one
  };
  static GoldTargets FindGoldTargets();
  struct GoldClear {
    int score = 0, frozen = 0;
  };
  static GoldClear ClearGoldTargets(const std::vector<int>& cells);
  static GoldClear ClearSecondGoldTargets(const std::vector<int>& cells);

 private:
  static GoldClear ClearColor(const std::vector<int>& cells);
};

}  // namespace game
