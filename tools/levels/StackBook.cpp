#include "StackBook.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>
#include <string>
#include <vector>

#include "board/headless/AutoPlayer.h"
#include "board/rules/Rules.h"
#include "modes/minigames/LeverStack.h"

namespace game {

namespace {

using Stack = std::vector<Block>;

constexpr int rowsInSight = 13;

// The top of the stack, as a board of its own.
Board InSight(const Board& board, int from) {
  Board sight(rowsInSight);
  for (Block block : board.Blocks()) {
    if (!block.IsThere() || block.pos < from * Board::columns) continue;
    block.pos -= from * Board::columns;
    sight.Put(block);
  }
  return sight;
}

// How many rows a simple player clears with a hundred slides.
int ClearedRows(const Stack& stack) {
  Board board = *Board::Of(stack);
  int rows = 0;
  for (int slide = 0; slide < 100; ++slide) {
    int from = std::max(board.StackHeight() - rowsInSight, 0);
    Move move = AutoPlayer::Choose(AutoPlayer::Kind::Careless, InSight(board, from), {});
    if (move.dx == 0) break;
    move.cell += from * Board::columns;
    rules::Slide(board, move);
    while (rules::DropBlocksUnseen(board) || rules::HasFullRow(board))
      rows += static_cast<int>(rules::ClearFullRows(board, {}).rows.size());
  }
  return rows;
}

struct Tried {
  Stack stack;
  int rows = 0;
};

std::vector<Tried> Draw(int count) {
  std::vector<Tried> all;
  for (int seed = 1; seed <= count; ++seed) {
    engine::Random luck(static_cast<uint64_t>(seed));
    engine::Random::Shared().Seed(static_cast<uint64_t>(seed));
    Tried one;
    LeverStack::PileUp(one.stack, Board::mostRows, 4 + seed % 4, luck);
    one.rows = ClearedRows(one.stack);
    all.push_back(std::move(one));
  }
  return all;
}

// A row a line.
void Write(int id, const Stack& stack) {
  std::string path = fmt::format("content/minigames/blocks/{}.txt", id), text = "[";
  for (size_t cell = 0; cell < stack.size(); ++cell) {
    if (cell > 0) text += cell % Board::columns == 0 ? ",\n" : ",";
    text += stack[cell].IsThere() ? engine::ToJson(stack[cell]).Text() : "[0,0,0,0,0]";
  }
  std::ofstream file(path);
  file << text << "]\n";
  if (!file) throw std::runtime_error(path + ": can't be written");
}

}  // namespace

void StackBook::Make() {
  constexpr int variants = 3, hardest = 4;
  std::vector<Tried> all = Draw(400);
  std::ranges::sort(all, std::ranges::greater(), &Tried::rows);
  // From the easiest tenth to the hardest one.
  for (int difficulty = 1; difficulty <= hardest; ++difficulty) {
    size_t place =
        all.size() / 10 + all.size() * 8 / 10 * static_cast<size_t>(difficulty - 1) / (hardest - 1);
    for (int variant = 0; variant < variants; ++variant, ++place) {
      Write(difficulty * 10'000 + 1 + variant * 1000, all[place].stack);
      fmt::print("difficulty {}: {} rows with a hundred slides\n", difficulty, all[place].rows);
    }
  }
}

}  // namespace game
