#include "board/rules/Rules.h"

#include "state/records/SpecialKind.h"

namespace game::rules {

SlideRange GetSlideRange(const Board& board, const Block& block) {
  int column = Board::ColumnOf(block.pos), first = block.pos - column;
  SlideRange range{column, column};
  while (range.left > 0 && board.IsFree(first + range.left - 1)) --range.left;
  while (range.right + block.length < Board::columns && board.IsFree(first + range.right + block.length))
    ++range.right;
  return range;
}

std::vector<Move> AllSlides(const Board& board) {
  std::vector<Move> slides;
  for (const Block& block : board.Blocks()) {
    if (!block.IsThere() || block.IsStone()) continue;
    int column = Board::ColumnOf(block.pos);
    SlideRange range = GetSlideRange(board, block);
    for (int to = range.left; to <= range.right; ++to)
      if (to != column) slides.push_back({to - column, 0, block.pos});
  }
  return slides;
}

bool CanAnyBlockSlide(const Board& board) {
  for (const Block& block : board.Blocks()) {
    if (!block.IsThere() || block.IsStone()) continue;
    SlideRange range = GetSlideRange(board, block);
    if (range.left != range.right) return true;
  }
  return false;
}

bool IsWayFree(const Board& board, const Move& move) {
  const Block* block = board.GetBlockAt(move.cell);
  if (!block || move.dx == 0) return false;
  SlideRange range = GetSlideRange(board, *block);
  int column = Board::ColumnOf(move.cell) + move.dx;
  return column >= range.left && column <= range.right;
}

bool Slide(Board& board, const Move& move) {
  if (!IsWayFree(board, move)) return false;
  Block moved = board.Take(move.cell);
  moved.pos += move.dx;
  return board.Put(moved);
}

namespace {

template <class OnFall>
void Drop(Board& board, OnFall onFall) {
  for (int cell = Board::columns; cell < board.Cells(); ++cell) {
    const Block* block = board.GetBlockAt(cell);
    int rows = block ? board.FallOf(*block) : 0;
    if (rows == 0) continue;
    Block falling = board.Take(cell);
    falling.pos -= rows * Board::columns;
    board.Put(falling);
    onFall(Fall{-rows, cell});
  }
}

}  // namespace

bool CanAnyBlockFall(const Board& board) {
  for (const Block& block : board.Blocks())
    if (block.IsThere() && board.FallOf(block) > 0) return true;
  return false;
}

std::vector<Fall> DropBlocks(Board& board) {
  std::vector<Fall> falls;
  Drop(board, [&](Fall fall) { falls.push_back(fall); });
  return falls;
}

bool DropBlocksUnseen(Board& board) {
  bool fell = false;
  Drop(board, [&](Fall) { fell = true; });
  return fell;
}

bool HasFullRow(const Board& board) {
  for (int row = 0; row < board.Rows(); ++row)
    if (board.IsRowFull(row)) return true;
  return false;
}

Clear ClearFullRows(Board& board, const Worth& worth) {
  Clear clear;
  for (int row = 0; row < board.Rows(); ++row) {
    if (!board.IsRowFull(row)) continue;
    int rowScore = 0;
    for (int cell = row * Board::columns; cell < (row + 1) * Board::columns; ++cell) {
      const Block* block = board.GetBlockAt(cell);
      if (!block) continue;
      rowScore += WorthOf(*block, worth);
      if (!block->IsPlain()) clear.specials.push_back(*block);
      if (ClearBlock(board, cell)) ++clear.frozen;
    }
    clear.score += rowScore << clear.rows.size();
    clear.rows.push_back(row);
  }
  return clear;
}

int WorthOf(const Block& block, const Worth& worth) {
  int cells = block.length * worth.cell;
  if (block.IsPlain() || IsStoneCollect(block.special)) return cells;
  return cells * (block.special == SpecialKind::Stone ? worth.stone : 2);
}

bool ClearBlock(Board& board, int cell) {
  Block* block = board.GetBlockAt(cell);
  if (!block) return false;
  if (!block->IsFrozen()) {
    board.Take(cell);
    return false;
  }
  --block->ice;
  if (block->special == SpecialKind::Ice) block->special = SpecialKind::Plain;
  return true;
}

bool Rise(Board& board, const Row& row) {
  if (board.StackHeight() == board.Rows()) return false;
  for (int cell = board.Cells() - 1; cell >= 0; --cell) {
    if (!board.HasBlockAt(cell)) continue;
    Block rising = board.Take(cell);
    rising.pos += Board::columns;
    board.Put(rising);
  }
  for (const Block& block : row) board.Put(block);
  return true;
}

bool WouldClearAfterRise(const Board& board, const Row& row) {
  if (row.empty()) return false;
  Board below;
  for (const Block& block : row) below.Put(block);
  for (int column = 0; column < Board::columns; ++column)
    if (const Block* above = board.GetBlockAt(column)) below.Put(*above);
  return below.IsRowFull(0);
}

}  // namespace game::rules
