#include "board/headless/AutoPlayer.h"

#include <algorithm>
#include <limits>
#include <vector>

#include "base/Random.h"
#include "board/rules/Rules.h"

using engine::Random;

namespace game {

namespace {

// Lets everything fall and clear; how many rows went.
int Settle(Board& board) {
  int rows = 0;
  while (rules::DropBlocksUnseen(board) || rules::HasFullRow(board))
    rows += static_cast<int>(rules::ClearFullRows(board, {}).rows.size());
  return rows;
}

// Low and without holes is good: a free cell below a block is one that is hard to fill.
double Tidiness(const Board& board) {
  double value = -2.0 * board.StackHeight();
  for (const Block& block : board.Blocks())
    for (int cell = block.pos; block.pos >= Board::columns && cell < block.pos + block.length; ++cell)
      if (board.IsFree(cell - Board::columns)) value -= 1;
  for (int row = 0; row < board.StackHeight(); ++row) {
    int gaps = 0;  // separate ones: a row with a single gap is nearly full
    for (int column = 0; column < Board::columns; ++column) {
      int cell = row * Board::columns + column;
      if (board.IsFree(cell) && (column == 0 || !board.IsFree(cell - 1))) ++gaps;
    }
    value -= 0.5 * gaps;
  }
  return value;
}

double ValueAfter(Board board, const Move& move) {
  rules::Slide(board, move);
  int rows = Settle(board);
  return 3.0 * rows + Tidiness(board);
}

double ValueOf(AutoPlayer::Kind kind, const Board& board, const Move& move, const Row& next) {
  if (kind == AutoPlayer::Kind::Careful) return ValueAfter(board, move);
  Board tried = board;
  rules::Slide(tried, move);
  int rows = Settle(tried);
  if (kind == AutoPlayer::Kind::Careless) return rows > 0 ? 1 : 0;
  if (!rules::Rise(tried, next)) return -1000;
  rows += Settle(tried);
  double best = Tidiness(tried);
  for (const Move& then : rules::AllSlides(tried)) best = std::max(best, ValueAfter(tried, then));
  return 3.0 * rows + best;
}

}  // namespace

Move AutoPlayer::Choose(Kind kind, const Board& board, const Row& next) {
  std::vector<Move> best;
  double bestValue = std::numeric_limits<double>::lowest();
  for (const Move& move : rules::AllSlides(board)) {
    double value = ValueOf(kind, board, move, next);
    if (value > bestValue) best.clear();
    if (value < bestValue) continue;
    bestValue = value;
    best.push_back(move);
  }
  return best.empty() ? Move{} : Random::Shared().Pick(best);
}

}  // namespace game
