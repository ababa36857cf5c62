#include "board/rules/ToolRules.h"

#include <algorithm>
#include <numeric>

#include "base/Random.h"
#include "state/records/SpecialKind.h"

using engine::Random;

namespace game::rules {

namespace {

// Everything that lies in a row, from the left: its blocks, and one empty record for each free cell.
std::vector<Block> PiecesOf(const Board& board, int row) {
  std::vector<Block> pieces;
  int cell = row * Board::columns, end = cell + Board::columns;
  while (cell < end) {
    const Block* block = board.GetBlockAt(cell);
    pieces.push_back(block ? *block : Block{});
    cell += block ? block->length : 1;
  }
  return pieces;
}

int TakeOther(std::vector<int>& free, int row) {
  std::vector<int> others = free;
  std::erase(others, row);
  int taken = others.empty() ? row : Random::Shared().Pick(others);
  std::erase(free, taken);
  return taken;
}

}  // namespace

std::vector<int> GetLongestBlocks(const Board& board, int most) {
  std::vector<int> cells;
  for (int length = Block::longest; length > 0; --length)
    for (const Block& block : board.Blocks())
      if (block.length == length && block.special != SpecialKind::Gold && std::ssize(cells) < most)
        cells.push_back(block.pos);
  return cells;
}

std::map<int, int> ShuffleBlocks(Board& board) {
  std::map<int, int> moved;
  Board mixed;
  std::vector<int> free(static_cast<size_t>(board.StackHeight()));
  std::iota(free.begin(), free.end(), 0);
  for (int row = 0; row < board.StackHeight(); ++row) {
    std::vector<Block> pieces = PiecesOf(board, row);
    int cell = TakeOther(free, row) * Board::columns;
    Random::Shared().Shuffle(pieces);
    for (Block& piece : pieces) {
      if (piece.IsThere()) {
        moved[std::exchange(piece.pos, cell)] = cell;
        mixed.Put(piece);
      }
      cell += std::max(1, piece.length);
    }
  }
  board = mixed;
  return moved;
}

}  // namespace game::rules
