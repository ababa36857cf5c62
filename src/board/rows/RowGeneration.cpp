#include "board/rows/RowGeneration.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "base/Random.h"
#include "board/model/BoardTables.h"
#include "board/model/CurrentBoard.h"
#include "board/modes/GameMode.h"
#include "board/neighbours/RoundReplay.h"
#include "board/neighbours/Tutorial.h"
#include "board/rows/ConfiguredLists.h"
#include "board/rows/RowHardness.h"
#include "board/rows/RowSpecials.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/GoalLevel.h"
#include "state/records/RoundStatus.h"
#include "state/records/SpecialKind.h"

using engine::Random;

namespace game {

namespace {

constexpr int longest = 4;

LengthRateItem& CurrentLengthRate() {
  static LengthRateItem rate;
  return rate;
}

// One of 101 values; a shared bound belongs to the lower row.
int DrawPercent() { return Random::Shared().Int(0, 100); }

LevelRows* LevelTuning() { return GoalLevel::Current().Rows(); }

// The place of the first entry that the drawn number reaches.
template <class Fits>
int PlaceOf(const std::vector<int>& weights, Fits fits) {
  int sum = 0;
  for (size_t i = 0; i < weights.size(); ++i)
    if (fits(sum += weights[i])) return static_cast<int>(i);
  return -1;
}

int DrawLengthOfLevel() {
  LevelRows* tuning = LevelTuning();
  std::vector<int> weights = tuning ? tuning->GetBlockWeightStage() : std::vector<int>();
  int drawn = Random::Shared().Int(0, std::max(0, std::accumulate(weights.begin(), weights.end(), 0) - 1));
  int place = PlaceOf(weights, [&](int sum) { return sum >= drawn; });
  return place < 0 ? Random::Shared().Int(1, longest) : std::min(place + 1, longest);
}

int DrawLengthFromTable() {
  const LengthRateItem& rate = CurrentLengthRate();
  int drawn = DrawPercent();
  if (drawn <= rate.rate_1) return 1;
  if (drawn <= rate.rate_2) return 2;
  if (drawn <= rate.rate_3) return 3;
  if (drawn <= rate.rate_4) return 4;
  return Random::Shared().Int(1, longest);
}

// Which entry of the lists of block sizes holds after so many slides. Beyond the last one some of them take
// turns.
size_t SizeStep(const RowHardness& hardness, int slides) {
  float scale = hardness.slideScale;
  const std::vector<int>& steps = hardness.stretchStarts;
  size_t step = 0;
  for (size_t i = 0; i < steps.size(); ++i)
    if (scale * static_cast<float>(steps[i]) <= static_cast<float>(slides)) step = i;
  if (steps.empty() || step + 1 < steps.size()) return step;

  int first = EntryOf(hardness.lastStretches, 0, 1), last = EntryOf(hardness.lastStretches, 1, first);
  float turnLength = std::trunc(scale * static_cast<float>(hardness.slidesPerTurn));
  if (first < 1 || last < first || turnLength < 1) return step;
  int turn =
      static_cast<int>((static_cast<float>(slides) - scale * static_cast<float>(steps[step])) / turnLength);
  return static_cast<size_t>(first - 1 + turn % (last - first + 1));
}

int DrawLengthFromConfig(const RowHardness& hardness, int slides, bool noSingles) {
  size_t step = SizeStep(hardness, slides);
  auto weight = [&](const std::vector<float>& sizes, size_t length) {
    return EntryOf(sizes, step, 1) * EntryOf(hardness.lengthFactors, length - 1, 1);
  };
  std::array<double, longest> weights{weight(hardness.ones, 1), weight(hardness.twos, 2),
                                      weight(hardness.threes, 3), weight(hardness.fours, 4)};
  weights[3] *= Random::Shared().Real(EntryOf(hardness.longFactor, 0, 1), EntryOf(hardness.longFactor, 1, 1));
  if (noSingles) weights[0] = 0;
  double drawn = Random::Shared().Real(0, std::accumulate(weights.begin(), weights.end(), 0.0));
  for (int length = 1; length < longest; ++length) {
    drawn -= weights[static_cast<size_t>(length - 1)];
    if (drawn < 0) return length;
  }
  return longest;
}

// The row that is due when it doesn't come by chance.
const Row* NextGuideRow(const PlayedRound& round) {
  if (!round.player.isInGuide) return nullptr;
  std::span<const Row> rows = Tutorial::Get().PresetRows();
  size_t next = static_cast<size_t>(PlayerProfile::GuideRowIndex());
  if (next >= rows.size()) return nullptr;
  PlayerProfile::AdvanceGuideRowIndex();
  return &rows[next];
}

void FillFrom(const PlayedRound& round, int column, int cells, Row& row, bool noSingles = false) {
  while (cells > 0) {
    int length = RowGeneration::SelectBlockLength(round, noSingles);
    Block block = RowGeneration::MakeBlockOfLength(std::min(length, cells));
    block.pos = column;
    row.push_back(block);
    column += block.length;
    cells -= block.length;
  }
}

}  // namespace

Row RowGeneration::NextRowBlocks(const PlayedRound& round) {
  if (round.isReplaying) return RoundReplay::Get().GetNextBlocks();
  if (const Row* due = NextGuideRow(round)) return *due;
  Row row;
  int column = 0;
  for (int length : LengthPlan(round)) {
    if (length > 0) {
      row.push_back(MakeBlockOfLength(length));
      row.back().pos = column;
    }
    column += std::max(length, 1);
  }
  RowSpecials::AssignRowSpecials(round, row);
  ++RowsSinceStone;
  return row;
}

// The row's blocks by their lengths, from left to right; a 0 is an empty cell.
std::vector<int> RowGeneration::LengthPlan(const PlayedRound& round) {
  constexpr int mostDraws = 100;  // a configuration may have no blocks short enough for the last cells
  int blanks = SelectBlankCount(round.counts.slides);
  std::vector<int> plan(static_cast<size_t>(std::min(blanks, Board::columns)), 0);
  for (int left = Board::columns - blanks; left > 0;) {
    int length = SelectBlockLength(round);
    for (int draws = 0; length > left && draws < mostDraws; ++draws) length = SelectBlockLength(round);
    plan.push_back(std::min(length, left));
    left -= plan.back();
  }
  Random::Shared().Shuffle(plan);
  ApplySideBlanks(plan);
  return plan;
}

int RowGeneration::SelectBlankCount(int slides) {
  const RowHardness& hardness = *rowHardness;
  if (!hardness.isOn) {
    int drawn = DrawPercent();
    for (size_t i = 0; i < _gapShares.size(); ++i) {
      auto [from, to] = _gapShares[i];
      if (from <= drawn && drawn <= to) return static_cast<int>(i) + 1;
    }
    return 1;
  }
  // The lists are gone through one after another, again and again, each number for some slides.
  const auto& lists = hardness.mostGaps;
  size_t perList = lists.empty() ? 0 : lists.front().size();
  if (perList == 0) return 1;
  int slidesPerEntry = hardness.slidesPerGapList / static_cast<int>(perList);
  size_t entry = slidesPerEntry > 0 ? static_cast<size_t>(slides / slidesPerEntry) : 0;
  entry %= perList * lists.size();
  int most = EntryOf(lists[entry / perList], entry % perList, 1);
  return Random::Shared().Int(1, std::clamp(most, 1, Board::columns - 1));  // no row is empty
}

// In some rows both ends stay empty.
void RowGeneration::ApplySideBlanks(std::vector<int>& plan) {
  float rate = GameMode::Current().SideGapRate();
  if (std::ranges::count(plan, 0) < 2 || Random::Shared().Real() >= rate) return;
  LogHelper::Log("GetCurLengthArr 命中两边都是空格");
  auto first = std::ranges::find(plan, 0);
  std::iter_swap(plan.begin(), first);
  auto another = std::find(plan.begin() + 1, plan.end(), 0);
  if (plan.back() != 0) std::iter_swap(another, plan.end() - 1);
}

int RowGeneration::SelectBlockLength(const PlayedRound& round, bool noSingles) {
  if (GameMode::Current().HasGoal()) return DrawLengthOfLevel();
  const RowHardness& hardness = *rowHardness;
  return hardness.isOn ? DrawLengthFromConfig(hardness, round.counts.slides, noSingles)
                       : DrawLengthFromTable();
}

BlockColor RowGeneration::RandomColor() {
  constexpr int colors = static_cast<int>(BlockColor::Count) - 1;  // without the one of no block
  return static_cast<BlockColor>(Random::Shared().Int(0, colors - 1) + 1);
}

Block RowGeneration::MakeBlockOfLength(int length) {
  return {.length = std::clamp(length, 1, longest), .color = RandomColor()};
}

Block RowGeneration::MakeBlockClamped(const PlayedRound& round, int min, int max) {
  return MakeBlockOfLength(std::min(std::max(SelectBlockLength(round), min), max));
}

Row RowGeneration::MakeBlocksInRange(const PlayedRound& round, int from, int to, bool noSingles) {
  Row row;
  FillFrom(round, from, to - from + 1, row, noSingles);
  return row;
}

Row RowGeneration::FillRowGaps(const PlayedRound& round, const Row& row, int from, int to) {
  Row filling;
  int gap = 0;  // empty columns in a row, up to this one
  for (int column = 0; column <= Board::columns; ++column) {
    bool isGap = column >= from && column <= to && column < Board::columns &&
                 std::ranges::none_of(row, [&](const Block& block) {
                   return column >= block.pos && column < block.pos + block.length;
                 });
    if (isGap) {
      ++gap;
    } else {
      FillFrom(round, column - gap, gap, filling);
      gap = 0;
    }
  }
  return filling;
}

std::vector<int> RowGeneration::RowGapStarts(const Row& row) {
  std::vector<int> gaps;
  Board alone;
  for (const Block& block : row) alone.Put(block);
  for (int column = 0; column < Board::columns; ++column)
    if (alone.IsFree(column)) gaps.push_back(column);
  return gaps;
}

Row RowGeneration::SplitBlock(const PlayedRound& round, const Block& block) {
  int column = Board::ColumnOf(block.pos), end = column + block.length;
  Row row;
  FillFrom(round, 0, column, row);
  FillFrom(round, end, Board::columns - end, row);
  return row;
}

Row RowGeneration::BottomRowBlocks(const Board& board) {
  Row row;
  for (int column = 0; column < Board::columns; ++column)
    if (const Block* block = board.GetBlockAt(column)) row.push_back(*block);
  return row;
}

Row RowGeneration::FillBottomRowGaps(const PlayedRound& round) {
  Row bottom = BottomRowBlocks(round.board);
  return bottom.empty() ? NextRowBlocks(round) : FillRowGaps(round, bottom, 0, Board::columns - 1);
}

// None when all of the lowest blocks are too long for it.
std::optional<Row> RowGeneration::RowForOneOfTheLowest(const PlayedRound& round) {
  Row candidates = BottomRowBlocks(round.board);
  std::erase_if(candidates, [](const Block& block) { return block.length == longest; });
  if (candidates.empty()) return {};
  return SplitBlock(round, Random::Shared().Pick(candidates));
}

Row RowGeneration::ClearableRow(const PlayedRound& round) {
  if (round.isReplaying) return RoundReplay::Get().GetCanClearBlocks();
  std::optional<Row> row = RowForOneOfTheLowest(round);
  if (!row) return NextRowBlocks(round);
  RowSpecials::CountRowWithoutSpecials(round, *row);
  return *row;
}

Row RowGeneration::ClearableRowWithGold(const PlayedRound& round, bool markGold) {
  std::optional<Row> row = RowForOneOfTheLowest(round);
  if (!row) return NextRowBlocks(round);
  if (markGold && !row->empty()) Random::Shared().Pick(*row).special = SpecialKind::Gold;
  return *row;
}

Row RowGeneration::SingleBlockRow() { return {MakeBlockOfLength(2)}; }

Row RowGeneration::MovieRow(int index) {
  struct Bar {
    int length, column;
    SpecialKind special = SpecialKind::Plain;
  };
  static const std::vector<std::vector<Bar>> rows = {
      {{3, 1}, {4, 4}},         {{3, 0}, {1, 3}, {2, 5, SpecialKind::Bronze}},
      {{1, 3}, {2, 6}},         {{2, 0}, {2, 2}, {3, 5}},
      {{1, 0}, {4, 1}, {2, 6}},
  };
  Row row;
  for (const Bar& bar : rows[index >= 0 && index < 5 ? static_cast<size_t>(index) : 0]) {
    Block block = MakeBlockOfLength(bar.length);
    block.pos = bar.column;
    block.special = bar.special;
    row.push_back(block);
  }
  return row;
}

std::optional<Move> RowGeneration::MovieSlide() {
  if (!Demonstration::Current().isRunning) return {};
  auto [from, to] = PlayerProfile::GuidePresetBlocks();
  if (CurrentBoard::SpecialKindAt(from) != SpecialKind::Bronze) return {};
  return Move{Board::ColumnOf(to) - Board::ColumnOf(from), 0, from};
}

void RowGeneration::FillBlankCountTable(int one, int two, int three) {
  float sum = static_cast<float>(std::max(1, one + two + three));
  auto percent = [&](int weight) {
    return static_cast<int>(std::round(100 * static_cast<float>(weight) / sum));
  };
  _gapShares = {{{0, percent(one)}, {percent(one), percent(one + two)}, {percent(one + two), 100}}};
}

void RowGeneration::SelectLengthRate(int slides) {
  LengthRateTable& table = BoardTables::LengthRate;
  for (size_t i = table.data.size(); i-- > 0;) {
    if (slides < table.NextRatio() * table.data[i].score_min) continue;
    CurrentLengthRate() = table.data[i];
    return;
  }
}

int RowGeneration::CurrentDifficulty(const PlayedRound::Player& player) {
  if (player.isInGuide) return Tutorial::Get().TargetRowsForStep(player.guideStep);
  const RowHardness& hardness = *rowHardness;
  if (!hardness.isOn) {
    const HangNumByScoreItem* row = BoardTables::HangNumByScore.ForScore(player.score);
    return row ? row->hangNum : 0;
  }
  size_t step = 0;
  const std::vector<int>& scores = hardness.heightScores;
  for (size_t i = 0; i < scores.size(); ++i)
    if (static_cast<float>(player.score) >= hardness.heightScoreScale * static_cast<float>(scores[i]))
      step = i;
  return Board::usualRows - std::max(1, EntryOf(hardness.freeRows, step, Board::usualRows));
}

bool RowGeneration::IsStackLow(const PlayedRound& round) {
  int height = round.board.StackHeight();
  if (!GameMode::Current().RefillsStack() || round.demonstration.isRunning || height >= round.board.Rows())
    return false;
  // A rescue spares the player these rows for some slides, but an empty board would leave nothing to slide.
  if (height == 0 && !round.player.isInGuide) return true;
  return round.counts.rescues.freeSlides <= 0 && height < CurrentDifficulty(round.player);
}

bool RowGeneration::HasScriptedRows() {
  int begun = PlayerProfile::GuideRowIndex();
  return PlayerProfile::IsInGuide() && begun > 0 &&
         static_cast<size_t>(begun) < Tutorial::Get().PresetRows().size();
}

void RowGeneration::ResetRows() {
  RowsSinceStone = 0;
  _gapShares = {};
  CurrentLengthRate() = {};
}

}  // namespace game
