#include "board/rules/BoardSimulator.h"

#include <algorithm>

#include "board/rules/Rules.h"
#include "state/records/SpecialKind.h"

namespace game {

namespace {

using RowSet = std::bitset<Board::mostRows>;

RowSet ClearFullRows(Board& board) {
  RowSet cleared;
  for (int row = 0; row < board.Rows(); ++row) {
    if (!board.IsRowFull(row)) continue;
    cleared.set(static_cast<size_t>(row));
    for (int cell = row * Board::columns; cell < (row + 1) * Board::columns; ++cell)
      rules::ClearBlock(board, cell);
  }
  return cleared;
}

// The best move is one whose clear the player would overlook: in a row far from the block. Next comes the
// block's own row, and last the one right below it.
struct Hints {
  std::optional<Move> elsewhere, ownRow, rowBelow;

  void Add(const Move& move, const RowSet& clearedRows) {
    RowSet own = RowSet(1) << static_cast<size_t>(Board::RowOf(move.cell)), below = own >> 1;
    if ((clearedRows & ~(own | below)).any()) Keep(elsewhere, move);
    if ((clearedRows & own).any()) Keep(ownRow, move);
    if ((clearedRows & below).any()) Keep(rowBelow, move);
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
  found.freeRows = board.Rows() - found.height;
  Hints hints;
  RowSet clearedRows;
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
      RowSet rows = ClearFullRows(tried);
      if (rows.none()) continue;
      clears = true;
      clearedRows |= rows;
      hints.Add(move, rows);
    }
    found.clearing.set(static_cast<size_t>(block.pos), clears);
    found.lowering.set(static_cast<size_t>(block.pos), drops);
    if (clears) ++found.blocksWithClears;
    if (drops && !clears) ++found.blocksWithDrops;
  }
  found.clearedRows = static_cast<int>(clearedRows.count());
  if (found.height > 0) {
    float cells = static_cast<float>(found.height * Board::columns);
    found.emptyRatio = (cells - static_cast<float>(covered)) / cells;
  }
  if (blocks > 0) found.singleRatio = static_cast<float>(singles) / static_cast<float>(blocks);
  found.hint = hints.Best();
  return found;
}

std::optional<int> BoardSimulator::GoldClearedBy(const Move& slide, Board board) {
  for (int cell = 0; cell < board.Cells(); ++cell)
    if (Block* block = board.GetBlockAt(cell)) block->prop = cell;  // so that it knows where it came from
  if (!rules::Slide(board, slide) || !rules::DropBlocksUnseen(board)) return {};
  for (const Block& block : board.Blocks())
    if (block.special == SpecialKind::Gold && board.IsRowFull(Board::RowOf(block.pos))) return block.prop;
  return {};
}

int BoardSimulator::BoardScore(const Findings& found) {
  constexpr float rowWeight = 3, extraMoveWeight = 0.5f, dropWeight = 1;
  constexpr float optionWeight = 50, singleWeight = 10, emptyWeight = 10;
  float room = static_cast<float>(found.freeRows);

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

}  // namespace game
