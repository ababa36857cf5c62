/*
 * Marks blocks of a finished row in place: at most one gets the goal, and perhaps another becomes
 * gold. PutGoal first sorts the blocks by what they carry, then PickCarrier chooses among the
 * plain ones. A level without tuning leaves the row as it is.
 */
#include "board/rows/GoalBlocks.h"

#include <map>

#include "base/Random.h"
#include "board/model/PlayedRound.h"
#include "board/modes/GameMode.h"
#include "board/rows/RowSpecials.h"
#include "state/neighbours/GoalLevel.h"
#include "state/records/SpecialKind.h"

using engine::Random;

namespace game {

namespace {

// First a length by its weight, then one of the blocks of that length.
Block* PickCarrier(const std::vector<Block*>& plain, const std::vector<float>& weights) {
  if (weights.size() != 4) return Random::Shared().Pick(plain);
  std::map<int, std::vector<Block*>> byLength;
  float sum = 0;
  for (Block* block : plain) {
    std::vector<Block*>& same = byLength[block->length];
    // A length counts once, however many blocks have it. With weights 1, 2, 3, 4 and blocks of 1,
    // 1 and 3 the sum is 4; a draw of 2 passes length 1 and lands on 3.
    if (same.empty()) sum += weights[static_cast<size_t>(block->length - 1)];
    same.push_back(block);
  }
  float drawn = static_cast<float>(Random::Shared().Real(0, sum));
  for (auto& [length, blocks] : byLength) {
    drawn -= weights[static_cast<size_t>(length - 1)];
    if (drawn < 0) return Random::Shared().Pick(blocks);
  }
  // Reached when the weights present add up to 0, or when rounding leaves a rest.
  return Random::Shared().Pick(plain);
}

}  // namespace

void GoalBlocks::PutGoal(const PlayedRound& round, Row& row, GoalLevel& level, SpecialKind goal) {
  LevelRows* tuning = level.Rows();
  if (!tuning) return;
  bool hasGold = false, hasGoal = false;
  std::vector<Block*> plain;
  for (Block& block : row) {
    // Done before the checks below, so that the block can still become a carrier.
    if (block.special == SpecialKind::Bronze) block.special = SpecialKind::Plain;
    if (block.special == SpecialKind::Gold) {
      hasGold = true;
    } else if (block.IsPlain()) {
      plain.push_back(&block);
    } else if (level.IsItem(block.special)) {
      hasGoal = true;
    }
  }
  // A row that already has its goal gets no new gold either.
  if (hasGoal) return;
  if (level.IsItem(goal) && !plain.empty()) {
    Block* carrier = PickCarrier(plain, tuning->ItemLengthWeights());
    carrier->special = goal;
    // Taken off the list, so that gold can't overwrite the goal.
    std::erase(plain, carrier);
  }
  if (hasGold || plain.empty()) return;
  float goldChance = GameMode::Current().IsLesson() ? 0 : tuning->GoldChance();
  if (Random::Shared().Real() >= goldChance || !RowSpecials::IsGoldAllowed(round)) return;
  Random::Shared().Pick(plain)->special = SpecialKind::Gold;
  tuning->GoldMade();
}

}  // namespace game
