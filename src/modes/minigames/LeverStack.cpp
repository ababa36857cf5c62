#include "modes/minigames/LeverStack.h"

#include <fmt/format.h>

#include <algorithm>
#include <bit>
#include <optional>
#include <string>

#include "assets/Files.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Random.h"
#include "board/rules/Board.h"
#include "state/LogHelper.h"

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

// A row that lies still on the columns below it and has room for a slide or two.
Row RowUpon(unsigned below, Random& luck) {
  constexpr int fewestCells = 5;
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

SpecialKind SpecialOf(MiniGameType game) {
  if (game == MiniGameType::FireFighting) return SpecialKind::MiniGameWater;
  return game == MiniGameType::SaveCar ? SpecialKind::Stone : SpecialKind::Plain;
}

// Always the same one, with what the game needs in every third row.
std::vector<Block> Spare(MiniGameType game) {
  constexpr int rows = Board::mostRows, rowsToSpecial = 3;
  std::vector<Block> stack(rows * Board::columns);
  auto put = [&](const Block& block) { stack[static_cast<size_t>(block.pos)] = block; };
  put({.length = 2, .color = BlockColor::Pink, .pos = 2});
  put({.length = 2, .color = BlockColor::Green, .pos = 4});
  Row row{{.length = 3, .color = BlockColor::Yellow, .pos = 0},
          {.length = 1, .color = BlockColor::Yellow, .pos = 4}};
  Random luck(rows);
  for (int height = 1; height < rows; ++height) {
    unsigned covered = 0;
    for (Block& block : row) {
      covered |= ColumnsOf(block);
      block.pos += height * Board::columns;
      put(block);
    }
    row = RowUpon(covered, luck);
    if (height % rowsToSpecial == 0) luck.Pick(row).special = SpecialOf(game);
  }
  return stack;
}

}  // namespace

void LeverStack::Load(MiniGameType game, int difficulty) {
  _id = difficulty * 10'000 + 1 + 1000 * Random::Shared().Int(0, 2);
  LogHelper::LogFormat("MiniGameBlockStructManager: blocksId is {}", _id);
  _blocks = Read(_id);
  if (_blocks.empty()) _blocks = Spare(game);
}

int LeverStack::Height() const {
  for (size_t cell = _blocks.size(); cell > 0; --cell)
    if (_blocks[cell - 1].IsThere()) return Board::RowOf(static_cast<int>(cell) - 1) + 1;
  return 0;
}

}  // namespace game
