#pragma once
#include <bitset>
#include <optional>

#include "board/rules/Board.h"

namespace game {

// Tries every slide on a copy of the board, as a player thinks ahead: push, let fall, see which rows are
// full. From that it knows the move to suggest to somebody who is stuck, and how hard the board is. It looks
// only as far as the first clear.
class BoardSimulator {
 public:
  struct Findings {
    using Cells = std::bitset<Board::mostRows * Board::columns>;
    Cells clearing, lowering;  // blocks that some slide turns into a full row, or into a lower stack
    int blocksWithClears = 0;  // blocks that some slide turns into a full row
    int clearedRows = 0;       // different rows that some slide clears
    int blocksWithDrops = 0;   // blocks that some slide turns into a lower stack, though not into a full row
    int largestDrop = 0;       // rows by which the best slide lowers the stack
    float emptyRatio = 0;      // free cells below the top of the stack
    float singleRatio = 0;     // blocks of one cell among all
    int height = 0, freeRows = 0;
    std::optional<Move> hint;
  };
  static Findings Explore(const Board& board);
  static std::optional<Move> FindHint(const Board& board) { return Explore(board).hint; }
  // The cell of a gold block that would go with the rows which this slide clears.
  static std::optional<int> GoldClearedBy(const Move& slide, Board board);

  // From 0, a wide open board with many good moves, to 115, a crowded one without any.
  static int BoardScore(const Findings& findings);
  static int BoardScore(const Board& board) { return BoardScore(Explore(board)); }
};

}  // namespace game
