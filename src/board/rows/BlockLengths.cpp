/*
 * Draws the length of each new block from one of three sources: the weights of a goal level, the
 * remote configuration, or a tuning table. Draw chooses the source. The table's current row is
 * kept in a shared variable that FollowSlides sets and Reset empties, so FollowSlides must have
 * run before table draws mean anything; the configured way works from the slide count itself.
 */
#include "board/rows/BlockLengths.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numeric>
#include <vector>

#include "base/Random.h"
#include "board/model/BoardTables.h"
#include "board/model/PlayedRound.h"
#include "board/modes/GameMode.h"
#include "board/rows/ConfiguredLists.h"
#include "board/rows/RowHardness.h"
#include "board/rules/Block.h"
#include "state/neighbours/GoalLevel.h"
#include "state/records/RoundStatus.h"

using engine::Random;

namespace game {

namespace {

LengthRateItem rates;  // the table's row that holds now

int DrawAny() { return Random::Shared().Int(1, Block::longest); }

// The length at which the level's weights add up to the drawn number.
int DrawOfLevel() {
  LevelRows* tuning = GoalLevel::Current().Rows();
  std::vector<int> weights = tuning ? tuning->LengthWeights() : std::vector<int>();
  // Without weights the sum is 0; the bound then stays at 0 instead of -1, the loop finds nothing
  // and DrawAny decides.
  int drawn = Random::Shared().Int(0, std::max(0, std::accumulate(weights.begin(), weights.end(), 0) - 1));
  int sum = 0;
  for (size_t i = 0; i < weights.size(); ++i)
    if ((sum += weights[i]) >= drawn) return std::min(static_cast<int>(i) + 1, Block::longest);
  return DrawAny();
}

int DrawFromTable() {
  int drawn = Random::Shared().Int(0, 100);  // a shared bound belongs to the shorter length
  // The rates are running upper bounds, not separate chances: with 20, 50, 80 and 100, a draw of
  // 45 gives length 2. Above rate_4 any length may come.
  if (drawn <= rates.rate_1) return 1;
  if (drawn <= rates.rate_2) return 2;
  if (drawn <= rates.rate_3) return 3;
  return drawn <= rates.rate_4 ? 4 : DrawAny();
}

// Which entry of the configured lists holds after so many slides. Beyond the last one some of them take
// turns.
size_t StretchOf(const RowHardness& hardness, int slides) {
  float scale = hardness.slideScale;
  const std::vector<int>& starts = hardness.stretchStarts;
  size_t stretch = 0;
  // The last start reached wins, so the starts should ascend: with 0, 50, 100 and scale 1, 60
  // slides give entry 1.
  for (size_t i = 0; i < starts.size(); ++i)
    if (scale * static_cast<float>(starts[i]) <= static_cast<float>(slides)) stretch = i;
  if (starts.empty() || stretch + 1 < starts.size()) return stretch;

  int first = EntryOf(hardness.lastStretches, 0, 1), last = EntryOf(hardness.lastStretches, 1, first);
  float turnLength = std::trunc(scale * static_cast<float>(hardness.slidesPerTurn));
  // Without a usable range or a turn of at least one slide the last stretch simply holds on; this
  // also keeps the division below from dividing by zero.
  if (first < 1 || last < first || turnLength < 1) return stretch;
  float slidesInTurns = static_cast<float>(slides) - scale * static_cast<float>(starts[stretch]);
  int turn = static_cast<int>(slidesInTurns / turnLength);
  // The configured entries count from 1. With a last start of 100, scale 1, turns of 20 slides and
  // entries 2 to 3, 125 slides are in turn 1 and give index 2; 145 are in turn 2 and give index 1
  // again.
  return static_cast<size_t>(first - 1 + turn % (last - first + 1));
}

int DrawAsConfigured(const RowHardness& hardness, int slides, bool noSingles) {
  size_t stretch = StretchOf(hardness, slides);
  auto weight = [&](const std::vector<float>& weights, size_t length) {
    return EntryOf(weights, stretch, 1) * EntryOf(hardness.lengthFactors, length - 1, 1);
  };
  std::array<double, Block::longest> weights{weight(hardness.ones, 1), weight(hardness.twos, 2),
                                             weight(hardness.threes, 3), weight(hardness.fours, 4)};
  // Drawn afresh for each block; without a configured range the factor is 1.
  weights[3] *= Random::Shared().Real(EntryOf(hardness.longFactor, 0, 1), EntryOf(hardness.longFactor, 1, 1));
  // Before the sum is taken, so the other lengths share the whole range.
  if (noSingles) weights[0] = 0;
  double drawn = Random::Shared().Real(0, std::accumulate(weights.begin(), weights.end(), 0.0));
  // With weights 2, 3, 4, 1 a draw of 6 falls to 4, 1 and then -3, which gives length 3. If all
  // weights are 0, nothing goes below zero and the longest length comes out.
  for (int length = 1; length < Block::longest; ++length) {
    drawn -= weights[static_cast<size_t>(length - 1)];
    if (drawn < 0) return length;
  }
  return Block::longest;
}

}  // namespace

int BlockLengths::Draw(const PlayedRound& round, bool noSingles) {
  if (GameMode::Current().HasGoal()) return DrawOfLevel();
  const RowHardness& hardness = *rowHardness;
  return hardness.isOn ? DrawAsConfigured(hardness, round.counts.slides, noSingles) : DrawFromTable();
}

void BlockLengths::FollowSlides(int slides) {
  LengthRateTable& table = BoardTables::LengthRate;
  // Goes from the last row back and takes the first whose scaled minimum is reached, so the table
  // must ascend: with minimums 0, 30, 80 and ratio 1, 45 slides take the row of 30. If none is
  // reached, the old row stays.
  for (size_t i = table.data.size(); i-- > 0;) {
    if (slides < table.NextRatio() * table.data[i].score_min) continue;
    rates = table.data[i];
    return;
  }
}

void BlockLengths::Reset() { rates = {}; }

}  // namespace game
