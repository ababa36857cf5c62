#include "modes/minigames/LeverStack.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <optional>
#include <string>

#include "app/Tools.h"
#include "assets/Files.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Random.h"
#include "board/rules/Board.h"
#include "modes/minigames/MiniGameTrials.h"
#include "state/LogHelper.h"
#include "state/MiniGameFacts.h"
#include "state/records/SpecialKind.h"

namespace game {

using engine::Json;
using engine::Random;

namespace {

// Empty when there is none.
std::vector<Block> Read(int id) {
  std::string address = fmt::format("Assets/AssetBundleGroup/MiniGame/Common/Blocks/{}", id);
  std::optional<std::string> text = engine::Files::Read(address, ".txt");
  if (!text) return {};
  Json cells;
  std::vector<Block> stack;
  if (Json::TryParse(*text, cells)) stack = engine::FromJson<std::vector<Block>>(cells);
  constexpr size_t fewest = Board::usualRows * Board::columns;
  size_t rest = stack.size() % Board::columns;
  stack.resize(std::max(fewest, rest == 0 ? stack.size() : stack.size() + Board::columns - rest));
  if (!cells.Items().empty() && Board::Of(stack)) return stack;
  engine::Log::Error("{}.txt: expected a board, one list of numbers a cell", address);
  return {};
}

unsigned ColumnsOf(const Block& block) { return ((1u << block.length) - 1) << Board::ColumnOf(block.pos); }

// A row that lies still on the columns below it.
Row RowUpon(unsigned below, int fewestCells, Random& luck) {
  for (;;) {
    Row row;
    unsigned covered = 0;
    for (int column = luck.Int(0, 1); column < Board::columns; column += luck.Int(0, 1)) {
      Block block{.length = std::min(luck.Int(1, 4), Board::columns - column),
                  .color = static_cast<BlockColor>(luck.Int(1, static_cast<int>(BlockColor::Count) - 1)),
                  .pos = column};
      column += block.length;
      if (!(ColumnsOf(block) & below)) continue;
      covered |= ColumnsOf(block);
      row.push_back(block);
    }
    if (int cells = std::popcount(covered); cells >= fewestCells && cells < Board::columns) return row;
  }
}

// Always the same one, with what the game needs in every third row.
std::vector<Block> Spare(SpecialKind special) {
  constexpr int rowsToSpecial = 3, fewestCells = 5;
  std::vector<Block> stack(2 * Board::columns);
  for (const Block& block : {Block{.length = 2, .color = BlockColor::Pink, .pos = 2},
                             {.length = 2, .color = BlockColor::Green, .pos = 4},
                             {.length = 3, .color = BlockColor::Yellow, .pos = 8},
                             {.length = 1, .color = BlockColor::Yellow, .pos = 12}})
    stack[static_cast<size_t>(block.pos)] = block;
  Random luck(Board::mostRows);
  LeverStack::PileUp(stack, Board::mostRows, fewestCells, luck);
  for (size_t row = rowsToSpecial; row < Board::mostRows; row += rowsToSpecial) {
    auto first = stack.begin() + static_cast<std::ptrdiff_t>(row * Board::columns);
    std::ranges::find_if(first, stack.end(), &Block::IsThere)->special = special;
  }
  return stack;
}

// Later blocks may turn into what the player needs as they come into sight. In the rows that he sees from the
// beginning some have it already.
void HideAmongFirst(SpecialKind special, std::vector<Block>& stack) {
  constexpr int rowsInSight = 7, rowsToNext = 2;
  std::vector<std::vector<Block*>> rows;
  for (Block& block : stack) {
    if (!block.IsThere()) continue;
    rows.resize(static_cast<size_t>(Board::RowOf(block.pos)) + 1);
    rows.back().push_back(&block);
  }
  for (size_t below = 1; below < std::min<size_t>(rowsInSight, rows.size()); below += rowsToNext)
    if (auto& row = rows[rows.size() - 1 - below]; !row.empty())
      Random::Shared().Pick(row)->special = special;
}

}  // namespace

void LeverStack::PileUp(std::vector<Block>& blocks, int height, int fewestCells, Random& luck) {
  unsigned below = (1u << Board::columns) - 1;
  if (!blocks.empty()) {
    below = 0;
    for (size_t cell = blocks.size() - Board::columns; cell < blocks.size(); ++cell)
      if (blocks[cell].IsThere()) below |= ColumnsOf(blocks[cell]);
  }
  while (blocks.size() < static_cast<size_t>(height * Board::columns)) {
    auto first = static_cast<int>(blocks.size());
    blocks.resize(blocks.size() + Board::columns);
    Row row = RowUpon(below, fewestCells, luck);
    below = 0;
    for (Block& block : row) {
      below |= ColumnsOf(block);
      block.pos += first;
      blocks[static_cast<size_t>(block.pos)] = block;
    }
  }
}

void LeverStack::Load(MiniGameType game, int difficulty) {
  _id = difficulty * 10'000 + 1 + 1000 * Random::Shared().Int(0, 2);
  if (const auto* trial = MiniGameTrials::Running(game); trial && !trial->stack.empty())
    _id = Tools::ParseInt(trial->stack);
  LogHelper::LogFormat("MiniGameBlockStructManager: blocksId is {}", _id);
  _blocks = Read(_id);
  if (_blocks.empty()) _blocks = Spare(FactsOf(game).special);
  if (FactsOf(game).isCollecting) HideAmongFirst(FactsOf(game).special, _blocks);
}

int LeverStack::Height() const {
  for (size_t cell = _blocks.size(); cell > 0; --cell)
    if (_blocks[cell - 1].IsThere()) return Board::RowOf(static_cast<int>(cell) - 1) + 1;
  return 0;
}

}  // namespace game
