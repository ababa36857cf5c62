#include "board/rules/BoardSimulator.h"

#include <algorithm>
#include <bit>

#include "board/rules/Rules.h"

namespace game {

namespace {

using RowSet = unsigned;  // one bit a row

// Clears the full rows and tells which they were and whether gold went with them.
struct Cleared {
  RowSet rows = 0;
  bool gold = false;
};
Cleared ClearFullRows(Board& board) {
  Cleared cleared;
  for (int row = 0; row < Board::rows; ++row) {
    if (!board.IsRowFull(row)) continue;
    cleared.rows |= 1u << row;
    for (int cell = row * Board::columns; cell < (row + 1) * Board::columns; ++cell) {
      const Block* block = board.GetBlockAt(cell);
      if (block && block->special == SpecialKind::Gold) cleared.gold = true;
      rules::ClearBlock(board, cell);
    }
  }
  return cleared;
}

// The best move is one whose clear the player would overlook: in a row far from the block. Next comes the
// block's own row, and last the one right below it.
struct Hints {
  std::optional<Move> elsewhere, ownRow, rowBelow;

  void Add(const Move& move, RowSet clearedRows) {
    int row = Board::RowOf(move.cell);
    RowSet own = 1u << row, below = row > 0 ? 1u << (row - 1) : 0;
    if (clearedRows & ~(own | below)) Keep(elsewhere, move);
    if (clearedRows & own) Keep(ownRow, move);
    if (clearedRows & below) Keep(rowBelow, move);
  }
  std::optional<Move> Best() const { return elsewhere ? elsewhere : ownRow ? ownRow : rowBelow; }

 private:
  static void Keep(std::optional<Move>& first, const Move& move) {
    if (!first) first = move;
  }
};

}  // namespace

BoardSimulator::Findings BoardSimulator::Explore(const Board& board) {
  Findings found;
  found.height = board.StackHeight();
  Hints hints;
  RowSet clearedRows = 0;
  int blocks = 0, singles = 0, covered = 0;
  for (const Block& block : board.Blocks()) {
    if (!block.IsThere()) continue;
    ++blocks;
    covered += block.length;
    if (block.length == 1) ++singles;
    if (block.IsStone()) continue;

    bool clears = false, drops = false;
    int column = Board::ColumnOf(block.pos);
    rules::SlideRange range = rules::GetSlideRange(board, block);
    for (int to = range.left; to <= range.right; ++to) {
      if (to == column) continue;
      Move move{to - column, 0, block.pos};
      Board tried = board;
      rules::Slide(tried, move);
      if (!rules::DropBlocksUnseen(tried)) continue;
      int lower = found.height - tried.StackHeight();
      found.largestDrop = std::max(found.largestDrop, lower);
      drops |= lower > 0;
      RowSet rows = ClearFullRows(tried).rows;
      if (!rows) continue;
      clears = true;
      clearedRows |= rows;
      hints.Add(move, rows);
    }
    if (clears) ++found.blocksWithClears;
    if (drops && !clears) ++found.blocksWithDrops;
  }
  found.clearedRows = std::popcount(clearedRows);
  if (found.height > 0) {
    float cells = static_cast<float>(found.height * Board::columns);
    found.emptyRatio = (cells - static_cast<float>(covered)) / cells;
  }
  if (blocks > 0) found.singleRatio = static_cast<float>(singles) / static_cast<float>(blocks);
  found.hint = hints.Best();
  return found;
}

int BoardSimulator::BoardScore(const Findings& found) {
  constexpr float rowWeight = 3, extraMoveWeight = 0.5f, dropWeight = 1;
  constexpr float optionWeight = 50, singleWeight = 10, emptyWeight = 10;
  int freeRows = Board::rows - found.height;
  float room = static_cast<float>(freeRows);

  float options = rowWeight * static_cast<float>(found.clearedRows + 1) +
                  dropWeight * static_cast<float>(found.blocksWithDrops + 1);
  int extraMoves = found.blocksWithClears - found.clearedRows;
  if (extraMoves > 0) options += extraMoveWeight * static_cast<float>(extraMoves);
  options *= room;

  float roomWeight = room * 10;
  float sum = optionWeight + roomWeight + singleWeight + emptyWeight;
  float ease = found.emptyRatio * 10 * (emptyWeight / sum) + found.singleRatio * 10 * (singleWeight / sum) +
               (optionWeight / sum) * options + (roomWeight / sum) * room;
  return static_cast<int>((23 - std::min(ease, 23.0f)) * 5);
}

int BoardSimulator::GoldHitCell(const Board& board, const Move& move) {
  int gold = -1;
  for (const Block& block : board.Blocks())
    if (block.special == SpecialKind::Gold) gold = block.pos;
  if (gold < 0) return -1;
  Board tried = board;
  if (!rules::Slide(tried, move) || !rules::DropBlocksUnseen(tried)) return -1;
  return ClearFullRows(tried).gold ? gold : -1;
}

}  // namespace game
