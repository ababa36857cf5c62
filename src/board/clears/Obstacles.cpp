#include "board/clears/Obstacles.h"

#include <algorithm>
#include <map>

#include "base/Random.h"
#include "board/model/BoardTables.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/RoundReplay.h"
#include "board/rows/ConfiguredLists.h"
#include "board/rows/ReadyBlocksManager.h"
#include "board/rows/RowGeneration.h"
#include "host/beans/IceBlocks.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/records/SpecialKind.h"

using engine::Random;

namespace game {

namespace {

bool CanFreeze(const Block& block) { return block.IsThere() && block.IsPlain() && !block.IsFrozen(); }

// The blocks of so many rows from the highest one down, each row from left to right.
std::vector<Block*> BlocksNearTop(int rows) {
  std::vector<Block*> blocks;
  int top = CurrentBoard::StackHeight() - 1;
  for (int row = top; row >= std::max(0, top - rows + 1); --row)
    for (int column = 0; column < Board::columns; ++column)
      if (Block* block = CurrentBoard::GetBlockAt(row * Board::columns + column)) blocks.push_back(block);
  return blocks;
}

std::vector<Block*> FreezableNearTop(int rows) {
  std::vector<Block*> blocks = BlocksNearTop(rows);
  std::erase_if(blocks, [](Block* block) { return !CanFreeze(*block); });
  return blocks;
}

// A block that lies right beside a frozen one.
Block* FindBesideIce(int rows) {
  std::vector<Block*> blocks = BlocksNearTop(rows);
  for (Block* frozen : blocks) {
    if (!frozen->IsFrozen()) continue;
    for (Block* block : blocks) {
      bool isSameRow = Board::RowOf(block->pos) == Board::RowOf(frozen->pos);
      bool touches = block->pos + block->length == frozen->pos || frozen->pos + frozen->length == block->pos;
      if (isSameRow && touches && CanFreeze(*block)) return block;
    }
  }
  return nullptr;
}

// Short and long blocks freeze with different weights. The last length drawn holds on when none is drawn.
class IceLengths {
 public:
  explicit IceLengths(const std::vector<float>& weights) : _weights(weights) {}
  int Draw(const std::vector<Block*>& blocks) {
    std::map<int, float> weights;
    float sum = 0;
    for (Block* block : blocks)
      if (weights.try_emplace(block->length, EntryOf(_weights, block->length - 1, 0)).second)
        sum += weights[block->length];
    float drawn = static_cast<float>(Random::Shared().Real(0, sum));
    for (auto [length, weight] : weights) {
      drawn -= weight;
      if (drawn < 0) return _length = length;
    }
    return _length;
  }

 private:
  const std::vector<float>& _weights;
  int _length = 1;
};

std::vector<int> Freeze(const std::vector<Block*>& blocks) {
  std::vector<int> cells;
  for (Block* block : blocks) {
    block->ice = 2;
    cells.push_back(block->pos);
  }
  RoundRecorder::Get().AddIcePosition(GameGlobals::SlideStep, cells);
  return cells;
}

std::vector<int> FreezeRecorded() {
  std::vector<int> cells = RoundReplay::Get().GetIcesList(GameGlobals::SlideStep);
  for (int cell : cells)
    if (Block* block = CurrentBoard::GetBlockAt(cell)) block->ice = 2;
  return cells;
}

}  // namespace

std::vector<int> Obstacles::PickIceBlocks() {
  if (GameGlobals::IsReplaying) return FreezeRecorded();
  if (VantorConfig::Instance().IceBlockStrategyConfig()->isNewMode) return PickIceBlocksNewMode();
  return GameGlobals::IceBlockSwitch ? PickClassic() : std::vector<int>();
}

// The highest level whose ice the score has reached; null while it is too early for ice.
const LevelItem* Obstacles::IceLevel() {
  const LevelItem* level = nullptr;
  for (const LevelItem& row : BoardTables::Level.data)
    if (row.score_ice <= PlayerProfile::CurScore()) level = &row;
  return level;
}

std::vector<int> Obstacles::PickClassic() {
  const LevelItem* level = IceLevel();
  if (!level || ++_stepsSinceIce < level->delta_step || CountLayeredBlocks() >= level->max_ice_num) return {};
  _stepsSinceIce = 0;
  std::vector<Block*> blocks = FreezableNearTop(level->hang_num);
  if (blocks.empty()) return {};
  return Freeze({Random::Shared().Pick(blocks)});
}

std::vector<int> Obstacles::PickIceBlocksNewMode() {
  const IceBlockStrategyConfig& config = *VantorConfig::Instance().IceBlockStrategyConfig();
  int band = -1;
  for (size_t i = 0; i < config.score_list.size(); ++i)
    if (config.score_list[i] <= static_cast<float>(PlayerProfile::CurScore())) band = static_cast<int>(i);
  if (band < 0 || ++_stepsSinceIce < EntryOf(config.step_gap, band, 0)) return {};

  float one = EntryOf(config.ice_num_1, band, 1), two = EntryOf(config.ice_num_2, band, 0),
        three = EntryOf(config.ice_num_3, band, 0);
  double drawn = Random::Shared().Real(0, one + two + three);
  int count = drawn < one ? 1 : drawn < one + two ? 2 : 3;
  count = std::min(count, EntryOf(config.max_ice_number, band, 0) - CountLayeredBlocks());
  if (count < 1) return {};

  int round = PlayerProfile::TotalRound();
  if (round >= static_cast<int>(config.ice_block_size_ratio.size())) {
    int first = EntryOf(config.cycle, 0, 0), last = EntryOf(config.cycle, 1, 0);
    round = first + round % std::max(1, last - first + 1);
  }
  ice_block_size_ratio sizes = EntryOf(config.ice_block_size_ratio, round, {});
  int rows = EntryOf(config.ice_location, band, 0);
  bool joins = Random::Shared().Real() < sizes.ice_block_join_ratio;
  IceLengths lengths(sizes.ice_size_ratio);
  std::vector<Block*> chosen;
  for (int i = 0; i < count; ++i) {
    Block* beside = joins ? FindBesideIce(rows) : nullptr;
    std::vector<Block*> blocks = beside ? std::vector{beside} : FreezableNearTop(rows);
    int length = lengths.Draw(blocks);
    std::erase_if(blocks, [&](Block* block) { return block->length != length; });
    if (blocks.empty()) continue;
    chosen.push_back(Random::Shared().Pick(blocks));
    chosen.back()->ice = 2;  // the next one may join it
  }
  _stepsSinceIce = 0;
  return Freeze(chosen);
}

int Obstacles::CountLayeredBlocks() {
  return static_cast<int>(std::ranges::count_if(CurrentBoard::GetBlocks(), &Block::IsFrozen));
}

std::vector<int> Obstacles::PickStoneBlock() {
  if (!GameGlobals::StoneSwitch || PlayerProfile::CurScore() < GameGlobals::StoneScoreGenerate ||
      IsStoneLimitReached() || RowGeneration::RowsSinceStone < GameGlobals::StoneGenerateHang)
    return {};
  std::vector<Block*> blocks = FreezableNearTop(CurrentBoard::Rows());
  std::erase_if(blocks, [](Block* block) { return block->length > 2; });
  if (blocks.empty()) return {};
  Block* stone = Random::Shared().Pick(blocks);
  stone->special = SpecialKind::Stone;
  RowGeneration::RowsSinceStone = 0;
  ++GameGlobals::Round.specials.stonesMade;
  LogHelper::Log("生成石头了");
  return {stone->pos};
}

bool Obstacles::IsStoneLimitReached() {
  int most = GameGlobals::StoneMaxCount;
  return static_cast<int>(CurrentBoard::CellsOfKind(SpecialKind::Stone).size()) >= most ||
         ReadyBlocksManager::Instance().ReadyGroupHaveBlockSpecialType(SpecialKind::Stone, most);
}

int Obstacles::FirstBronzeCell() {
  std::vector<int> cells = CurrentBoard::CellsOfKind(SpecialKind::Bronze);
  return cells.empty() ? -1 : cells.front();
}

}  // namespace game
