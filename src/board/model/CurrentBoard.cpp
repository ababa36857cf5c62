#include "board/model/CurrentBoard.h"

#include <fmt/format.h>

#include <algorithm>

#include "app/Tools.h"
#include "base/Random.h"
#include "base/Strings.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/records/SpecialKind.h"

using engine::Random;

namespace game {

Board& CurrentBoard::GetBoard() {
  static Board board;
  return board;
}

void CurrentBoard::Reset() { GetBoard() = {}; }

void CurrentBoard::PrepareContinuedBlocks(const SpecialSettings& specials) {
  auto isOff = [&](SpecialKind kind) {
    switch (kind) {
      case SpecialKind::Rainbow:
        return !specials.hasRainbow;
      case SpecialKind::Bronze:
        return !specials.hasBronze;
      case SpecialKind::Gold:
        return !specials.hasGold;
      case SpecialKind::Stone:
        return !specials.hasStones;
      default:
        return false;
    }
  };
  for (int cell = 0; cell < GetBoard().Cells(); ++cell) {
    Block* block = GetBlockAt(cell);
    if (!block) continue;
    if (isOff(block->special)) block->special = SpecialKind::Plain;
    if (!specials.hasIce) block->ice = std::min(block->ice, 0);
  }
}

SpecialKind CurrentBoard::SpecialKindAt(int cell) {
  const Block* block = GetBlockAt(cell);
  return block ? block->special : SpecialKind::Plain;
}

bool CurrentBoard::IsGoldAt(int cell) { return SpecialKindAt(cell) == SpecialKind::Gold; }

void CurrentBoard::SetSpecialAt(int cell, SpecialKind kind) {
  if (Block* block = GetBlockAt(cell)) block->special = kind;
}

bool CurrentBoard::HasLayerAt(int cell) {
  const Block* block = GetBlockAt(cell);
  return block && block->ice > 0;
}

bool CurrentBoard::AllBlocksGold() {
  return std::ranges::all_of(
      GetBlocks(), [](const Block& block) { return !block.IsThere() || block.special == SpecialKind::Gold; });
}

int CurrentBoard::TakeGoldBlock() {
  std::vector<int> gold = CellsOfKind(SpecialKind::Gold);
  if (gold.empty()) return -1;
  SetSpecialAt(gold.front(), SpecialKind::Plain);
  return gold.front();
}

std::vector<int> CurrentBoard::CellsOfKind(SpecialKind kind) {
  std::vector<int> cells;
  for (const Block& block : GetBlocks())
    if (block.IsThere() && block.special == kind) cells.push_back(block.pos);
  return cells;
}

int CurrentBoard::CountBlocks(bool countLayers) {
  int count = 0;
  for (const Block& block : GetBlocks())
    if (block.IsThere()) count += countLayers && block.IsFrozen() ? 2 : 1;
  return count;
}

engine::Vec2 CurrentBoard::CellPosition(int cell) {
  return {static_cast<float>(GameGlobals::BoardOriginX + ColumnOf(cell) * GameGlobals::CellWidth),
          static_cast<float>(GameGlobals::BoardOriginY + cell / Board::columns * GameGlobals::CellHeight)};
}

int CurrentBoard::FindTopStone() {
  std::vector<int> stones = CellsOfKind(SpecialKind::Stone);
  return stones.empty() ? -1 : stones.back();
}

void CurrentBoard::LogOccupancy() {
  if (!LogHelper::WouldLog()) return;
  std::string picture = "\n";
  for (int row = Rows() - 1; row >= 0; --row) {
    for (int column = 0; column < Board::columns; ++column)
      picture += IsFree(row * Board::columns + column) ? "0," : "1,";
    picture += "\n";
  }
  LogHelper::Log(picture);
}

int CurrentBoard::FindSplittableLongBlock() {
  // Best is one whose pieces would fall at once.
  auto hasGapBelow = [](const Block& block) {
    for (int cell = block.pos; cell < block.pos + block.length; ++cell)
      if (IsFree(cell - Board::columns)) return true;
    return false;
  };
  int highest = -1;
  for (int cell = GetBoard().Cells() - 1; cell >= Board::columns; --cell) {
    const Block* block = GetBlockAt(cell);
    if (!block || block->length < 4) continue;
    if (hasGapBelow(*block)) return cell;
    highest = std::max(highest, cell);
  }
  return highest;
}

namespace {

// Cuts the block at the cell into pieces of these lengths, from the left.
std::vector<Block> Cut(int cell, std::initializer_list<int> lengths) {
  Board& board = CurrentBoard::GetBoard();
  Block block = board.Take(cell);
  std::vector<Block> pieces;
  for (int length : lengths) {
    pieces.push_back(block.Piece(length, cell));
    board.Put(pieces.back());
    cell += length;
  }
  return pieces;
}

// Two pieces of one cell for each piece of two, where the wish is none.
float TwosForEachOne() {
  std::vector<std::string_view> wish = engine::Split(GameGlobals::LongBlockSplitRatio, ':');
  int ones = Tools::ParseInt(wish.front()), twos = Tools::ParseInt(wish.back());
  return wish.size() == 2 && ones > 0 && twos >= 0 ? static_cast<float>(twos) / static_cast<float>(ones)
                                                   : 0.5f;
}

}  // namespace

std::vector<Block> CurrentBoard::SplitIntoUnits(int cell) {
  const Block* block = GetBlockAt(cell);
  if (!block || block->length != 4) return {};
  return Cut(cell, {1, 1, 1, 1});
}

CurrentBoard::Split CurrentBoard::SplitLongBlocks() {
  float wantedTwos = TwosForEachOne();
  Split split;
  std::vector<Block> ones, twos;
  for (int cell = 0; cell < GetBoard().Cells(); ++cell) {
    const Block* block = GetBlockAt(cell);
    if (!block || block->length < 3) continue;
    std::vector<Block> pieces;
    if (block->length == 3) {
      pieces = Random::Shared().Int(0, 1) == 0 ? Cut(cell, {1, 2}) : Cut(cell, {2, 1});
    } else if (static_cast<float>(twos.size()) < wantedTwos * static_cast<float>(ones.size())) {
      pieces = Cut(cell, {2, 2});
    } else {
      int longer = Random::Shared().Int(0, 2);
      pieces = longer == 0 ? Cut(cell, {2, 1, 1}) : longer == 1 ? Cut(cell, {1, 2, 1}) : Cut(cell, {1, 1, 2});
    }
    split.cells.push_back(cell);
    for (const Block& piece : pieces) (piece.length == 1 ? ones : twos).push_back(piece);
  }
  split.pieces = std::move(ones);
  split.pieces.insert(split.pieces.end(), twos.begin(), twos.end());
  return split;
}

std::vector<int> CurrentBoard::FreezeRandomBlock() {
  std::vector<int> plain;
  for (const Block& block : GetBlocks())
    if (block.IsThere() && block.IsPlain() && !block.IsFrozen()) plain.push_back(block.pos);
  if (plain.empty()) return {};
  int cell = Random::Shared().Pick(plain);
  Block& frozen = *GetBlockAt(cell);
  frozen.special = SpecialKind::Ice;
  frozen.ice = 2;
  return {cell};
}

}  // namespace game
