#include "board/rules/SpecialRules.h"

#include "state/records/SpecialKind.h"

namespace game::rules {

namespace {

// The cell of the block that covers this cell but begins further left; -1 when there is none.
int FindReachingIn(const Board& board, int cell) {
  if (!board.IsOnBoard(cell) || board.IsFree(cell) || board.HasBlockAt(cell)) return -1;
  while (!board.HasBlockAt(cell)) --cell;
  return cell;
}

}  // namespace

// This order decides which recorded cut belongs to which block when a round is played again.
std::vector<int> GetNeighboursAboveAndBelow(const Board& board, const Block& block) {
  std::vector<int> cells;
  for (int cell = block.pos; cell < block.pos + block.length; ++cell)
    for (int neighbour : {cell + Board::columns, cell - Board::columns})
      if (board.HasBlockAt(neighbour)) cells.push_back(neighbour);
  for (int neighbour : {block.pos + Board::columns, block.pos - Board::columns})
    if (int reaching = FindReachingIn(board, neighbour); reaching >= 0) cells.push_back(reaching);
  return cells;
}

bool CanBeCut(const Block& block) {
  return block.length >= 2 && block.special != SpecialKind::Gold && block.special != SpecialKind::Bronze;
}

std::array<Block, 2> CutBlock(Board& board, int cell, Cut cut) {
  Block whole = board.Take(cell);
  int first = whole.length / 2;
  if (whole.length == 3 && cut == Cut::LongFirst) first = 2;
  std::array<Block, 2> pieces{whole.Piece(first, cell), whole.Piece(whole.length - first, cell + first)};
  for (const Block& piece : pieces) board.Put(piece);
  return pieces;
}

ByColor GetPlainBlocksByColor(const Board& board) {
  ByColor cells;
  for (const Block& block : board.Blocks()) {
    size_t color = static_cast<size_t>(block.color) - 1;
    if (block.IsThere() && block.IsPlain() && color < cells.size()) cells[color].push_back(block.pos);
  }
  return cells;
}

}  // namespace game::rules
