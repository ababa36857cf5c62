#include "board/clears/Obstacles.h"

#include <algorithm>
#include <map>

#include "board/clears/IcePlan.h"
#include "board/model/PlayedRound.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/RoundReplay.h"
#include "board/rows/ConfiguredLists.h"
#include "state/LogHelper.h"
#include "state/records/RoundStatus.h"
#include "state/records/SpecialKind.h"

using engine::Random;

namespace game {

namespace {

bool CanFreeze(const Block& block) { return block.IsThere() && block.IsPlain() && !block.IsFrozen(); }

// The blocks of so many rows from the highest one down, each row from left to right.
std::vector<Block*> BlocksNearTop(Board& board, int rows) {
  std::vector<Block*> blocks;
  int top = board.StackHeight() - 1;
  for (int row = top; row >= std::max(0, top - rows + 1); --row)
    for (int column = 0; column < Board::columns; ++column)
      if (Block* block = board.GetBlockAt(row * Board::columns + column)) blocks.push_back(block);
  return blocks;
}

std::vector<Block*> FreezableNearTop(Board& board, int rows) {
  std::vector<Block*> blocks = BlocksNearTop(board, rows);
  std::erase_if(blocks, [](Block* block) { return !CanFreeze(*block); });
  return blocks;
}

// A block that lies right beside a frozen one.
Block* FindBesideIce(Board& board, int rows) {
  std::vector<Block*> blocks = BlocksNearTop(board, rows);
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
  int Draw(const std::vector<Block*>& blocks, Random& random) {
    std::map<int, float> weights;
    float sum = 0;
    for (Block* block : blocks)
      if (weights.try_emplace(block->length, EntryOf(_weights, block->length - 1, 0)).second)
        sum += weights[block->length];
    float drawn = static_cast<float>(random.Real(0, sum));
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

std::vector<int> Freeze(const PlayedRound& round, const std::vector<Block*>& blocks) {
  std::vector<int> cells;
  for (Block* block : blocks) {
    block->ice = 2;
    cells.push_back(block->pos);
  }
  RoundRecorder::Get().AddIce(round.step, cells);
  return cells;
}

}  // namespace

std::vector<int> Obstacles::FreezeAsRecorded(const PlayedRound& round) {
  std::vector<int> cells = RoundReplay::Get().IceOf(round.step);
  for (int cell : cells)
    if (Block* block = round.board.GetBlockAt(cell)) block->ice = 2;
  return cells;
}

std::vector<int> Obstacles::PickIceBlocks(const PlayedRound& round, const IceRules& rules) {
  return rules.plan.isOn ? PickIceBlocksNewMode(round, rules) : PickClassic(round, rules);
}

std::vector<int> Obstacles::PickClassic(const PlayedRound& round, const IceRules& rules) {
  // The highest level whose ice the score has reached; none while it is too early for ice.
  const LevelItem* level = nullptr;
  for (const LevelItem& row : rules.levels)
    if (row.score_ice <= rules.score) level = &row;
  if (!level || ++_stepsSinceIce < level->delta_step || CountLayeredBlocks(round.board) >= level->max_ice_num)
    return {};
  _stepsSinceIce = 0;
  std::vector<Block*> blocks = FreezableNearTop(round.board, level->hang_num);
  if (blocks.empty()) return {};
  return Freeze(round, {round.random.Pick(blocks)});
}

std::vector<int> Obstacles::PickIceBlocksNewMode(const PlayedRound& round, const IceRules& rules) {
  const IcePlan& plan = rules.plan;
  int band = -1;
  for (size_t i = 0; i < plan.scores.size(); ++i)
    if (plan.scores[i] <= static_cast<float>(rules.score)) band = static_cast<int>(i);
  if (band < 0 || ++_stepsSinceIce < EntryOf(plan.slidesBetween, band, 0)) return {};

  float one = EntryOf(plan.ones, band, 1), two = EntryOf(plan.twos, band, 0),
        three = EntryOf(plan.threes, band, 0);
  double drawn = round.random.Real(0, one + two + three);
  int count = drawn < one ? 1 : drawn < one + two ? 2 : 3;
  count = std::min(count, EntryOf(plan.most, band, 0) - CountLayeredBlocks(round.board));
  if (count < 1) return {};

  int turn = rules.rounds;
  if (turn >= static_cast<int>(plan.lengths.size())) {
    int first = EntryOf(plan.lastLengths, 0, 0), last = EntryOf(plan.lastLengths, 1, 0);
    turn = first + turn % std::max(1, last - first + 1);
  }
  IcePlan::Lengths sizes = EntryOf(plan.lengths, turn, {});
  int rows = EntryOf(plan.rows, band, 0);
  bool joins = round.random.Real() < sizes.beside;
  IceLengths lengths(sizes.weights);
  std::vector<Block*> chosen;
  for (int i = 0; i < count; ++i) {
    Block* beside = joins ? FindBesideIce(round.board, rows) : nullptr;
    std::vector<Block*> blocks = beside ? std::vector{beside} : FreezableNearTop(round.board, rows);
    int length = lengths.Draw(blocks, round.random);
    std::erase_if(blocks, [&](Block* block) { return block->length != length; });
    if (blocks.empty()) continue;
    chosen.push_back(round.random.Pick(blocks));
    chosen.back()->ice = 2;  // the next one may join it
  }
  _stepsSinceIce = 0;
  return Freeze(round, chosen);
}

int Obstacles::CountLayeredBlocks(const Board& board) {
  return static_cast<int>(std::ranges::count_if(board.Blocks(), &Block::IsFrozen));
}

std::vector<int> Obstacles::PickStoneBlock(const PlayedRound& round, const StoneRules& rules,
                                           int& rowsSinceLast) {
  auto stonesIn = [](const std::vector<Block>& blocks) {
    return static_cast<int>(std::ranges::count(blocks, SpecialKind::Stone, &Block::special));
  };
  int waiting = 0;
  for (const Row& row : rules.waiting) waiting += stonesIn(row);
  if (rowsSinceLast < rules.rowsBetween || stonesIn(round.board.Blocks()) >= rules.most ||
      waiting >= rules.most)
    return {};
  std::vector<Block*> blocks = FreezableNearTop(round.board, round.board.Rows());
  std::erase_if(blocks, [](Block* block) { return block->length > 2; });
  if (blocks.empty()) return {};
  Block* stone = round.random.Pick(blocks);
  stone->special = SpecialKind::Stone;
  rowsSinceLast = 0;
  ++round.counts.specials.stonesMade;
  LogHelper::Log("生成石头了");
  return {stone->pos};
}

int Obstacles::FirstBronzeCell(const Board& board) {
  auto bronze = std::ranges::find(board.Blocks(), SpecialKind::Bronze, &Block::special);
  return bronze == board.Blocks().end() ? -1 : bronze->pos;
}

}  // namespace game
