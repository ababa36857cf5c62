#include "strategy/weapons/FitWeapons.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <vector>

#include "base/Random.h"
#include "board/model/PlayedRound.h"
#include "board/rows/RowGeneration.h"
#include "board/rules/Rules.h"

namespace game {

namespace {

constexpr int columns = Board::columns;
constexpr std::array<std::string_view, 8> names = {
    "base_random", "fit0", "fit0_big_block", "fit0_drop", "fit1", "fit1_match", "fit1_yield", "fit1_fill"};

engine::Random& Luck() { return engine::Random::Shared(); }
bool OneIn(int count) { return Luck().Int(1, count) == 1; }

// Columns side by side, both ends included.
struct Span {
  int from = 0, to = -1;
  int Size() const { return to - from + 1; }
};

int EndOf(const Block& block) { return block.pos + block.length; }

// The gaps between the blocks of a row, from left to right.
std::vector<Span> GapsOf(const Row& row) {
  std::vector<Span> gaps;
  int column = 0;
  for (const Block& block : row) {
    if (block.pos > column) gaps.push_back({column, block.pos - 1});
    column = EndOf(block);
  }
  if (column < columns) gaps.push_back({column, columns - 1});
  return gaps;
}

int EmptyColumns(const Row& row) {
  int empty = columns;
  for (const Block& block : row) empty -= block.length;
  return empty;
}

std::vector<size_t> LongerThan(int length, const Row& row) {
  std::vector<size_t> places;
  for (size_t place = 0; place < row.size(); ++place)
    if (row[place].length > length) places.push_back(place);
  return places;
}

std::optional<Block> AnyLongerThan(int length, const Row& row) {
  std::vector<size_t> places = LongerThan(length, row);
  if (places.empty()) return {};
  return row[Luck().Pick(places)];
}

Block PutAt(int column, Block block) {
  block.pos = column;
  return block;
}

void Add(Row& row, Row more) { row.insert(row.end(), more.begin(), more.end()); }

Row Sorted(Row row) {
  std::ranges::sort(row, {}, &Block::pos);
  return row;
}

// Left and right changed over. What a weapon does on one side of a block it does the same way on the other.
Row Mirrored(Row row) {
  std::ranges::reverse(row);
  for (Block& block : row) block.pos = columns - EndOf(block);
  return row;
}
Span Mirrored(Span span) { return {columns - 1 - span.to, columns - 1 - span.from}; }

// A row before its blocks are made: where one block goes, and what is filled with any.
struct Plan {
  std::vector<Span> blocks, fills;

  void Mirror() {
    for (Span& span : blocks) span = Mirrored(span);
    for (Span& span : fills) span = Mirrored(span);
  }
  template <class Fill>
  Row Make(const PlayedRound& round, Fill fill) const {
    Row row;
    for (Span span : blocks) row.push_back(PutAt(span.from, RowGeneration::MakeBlockOfLength(span.Size())));
    for (Span span : fills)
      if (span.Size() > 0) Add(row, fill(round, span));
    return Sorted(row);
  }
};

Row Filled(const PlayedRound& round, Span span) {
  return RowGeneration::MakeBlocksInRange(round, span.from, span.to, false);
}
Row FilledWithoutSingles(const PlayedRound& round, Span span) {
  return RowGeneration::MakeBlocksInRange(round, span.from, span.to, true);
}

// As few blocks as the length allows, in any order.
Row FilledWithBigBlocks(const PlayedRound&, Span span) {
  Row row;
  for (int left = span.Size(); left > 0; left -= row.back().length) {
    int length = left % 2 == 1 ? std::min(left, 3) : left > 3 && !OneIn(3) ? 4 : 2;
    row.push_back(RowGeneration::MakeBlockOfLength(length));
  }
  Luck().Shuffle(row);
  int column = span.from;
  for (Block& block : row) {
    block.pos = column;
    column = EndOf(block);
  }
  return row;
}

// The farthest gap that a block ending before `column` reaches with at most four more columns.
std::optional<int> FarthestGap(const Row& bottom, int column) {
  std::optional<int> farthest;
  for (Span gap : GapsOf(bottom))
    if (gap.to >= column && gap.from < column + 4) farthest = std::min(gap.to, column + 3);
  return farthest;
}

// --- fit0 ---

struct Fit0Style {
  Row (*fill)(const PlayedRound& round, Span span);
  int edgeChance;  // one in so many rows has a gap at the board's edge
  std::optional<size_t> (*choose)(const Row& bottom);
};

std::optional<size_t> ChooseLong(const Row& bottom) {
  std::vector<size_t> places = LongerThan(1, bottom);
  if (places.empty()) return {};
  return Luck().Pick(places);
}

// Longer blocks are chosen more often than those of two cells.
std::optional<size_t> ChooseBig(const Row& bottom) {
  constexpr std::array<double, 5> weightOfLength = {0, 0, 0.2, 0.4, 0.4};
  std::array<std::vector<size_t>, 5> places;
  double sum = 0;
  for (size_t place : LongerThan(1, bottom)) {
    auto length = static_cast<size_t>(bottom[place].length);
    if (places[length].empty()) sum += weightOfLength[length];
    places[length].push_back(place);
  }
  double draw = Luck().Real(0, sum);
  for (size_t length = 2; length < places.size(); ++length) {
    if (places[length].empty()) continue;
    draw -= weightOfLength[length];
    if (draw < 0) return Luck().Pick(places[length]);
  }
  return {};
}

bool BeginsSingleAt(int column, const Row& row) {
  return std::ranges::any_of(row,
                             [&](const Block& block) { return block.pos == column && block.length == 1; });
}

// What comes on the right of the chosen block, so that nothing there drops by itself.
void PlanRightSide(const Row& bottom, size_t chosen, Plan& plan) {
  int next = EndOf(bottom[chosen]);
  if (std::optional<int> gap = FarthestGap(bottom, next)) {
    int to = *gap;
    if (to == next && OneIn(2)) {
      to = std::min(next + 3, columns - 1);
      while (to > next && BeginsSingleAt(to, bottom)) --to;
    }
    plan.blocks.push_back({next, to});
    plan.fills.push_back({to + 1, columns - 1});
  } else if (chosen + 1 == bottom.size()) {
    return;
  } else if (bottom[chosen + 1].length == 1) {
    plan.fills.push_back({next + 1, columns - 1});
  } else {
    int length = next == 5 && OneIn(2) ? 3 : 2;
    plan.blocks.push_back({next, next + length - 1});
    plan.fills.push_back({next + length, columns - 1});
  }
}

// Without a block to work with, two of the row's gaps stay open.
Row TwoGaps(const PlayedRound& round, const Row& bottom, const Fit0Style& style) {
  std::vector<int> gaps = RowGeneration::RowGapStarts(bottom);
  if (gaps.size() < 2) return RowGeneration::NextRowBlocks(round);
  Luck().Shuffle(gaps);
  auto [low, high] = std::minmax(gaps[0], gaps[1]);
  Plan plan{.blocks = {}, .fills = {{0, low - 1}, {low + 1, high - 1}, {high + 1, columns - 1}}};
  return plan.Make(round, style.fill);
}

Row Fit0(const PlayedRound& round, Row bottom, const Fit0Style& style) {
  if (bottom.empty()) return RowGeneration::NextRowBlocks(round);
  std::optional<size_t> chosen = style.choose(bottom);
  if (!chosen) return TwoGaps(round, bottom, style);

  auto isSingle = [](const Block& block) { return block.length == 1; };
  auto at = bottom.begin() + static_cast<std::ptrdiff_t>(*chosen);
  auto singlesLeft = std::count_if(bottom.begin(), at, isSingle);
  auto singlesRight = std::count_if(at + 1, bottom.end(), isSingle);
  bool gapIsRight = singlesLeft == singlesRight ? OneIn(2) : singlesLeft > singlesRight;
  if (!gapIsRight) {
    bottom = Mirrored(bottom);
    chosen = bottom.size() - 1 - *chosen;
  }

  // The gap is the last column under the block.
  const Block& block = bottom[*chosen];
  Plan plan{.blocks = {{block.pos, EndOf(block) - 2}}, .fills = {}};
  Span left{0, block.pos - 1};
  if (left.Size() > 2 && OneIn(style.edgeChance)) ++left.from;
  plan.fills.push_back(left);
  if (EndOf(block) < columns) PlanRightSide(bottom, *chosen, plan);

  if (!gapIsRight) plan.Mirror();
  return plan.Make(round, style.fill);
}

// --- the others ---

std::optional<Row> Fit0Drop(const PlayedRound& round, const Row& bottom) {
  std::vector<Span> gaps = GapsOf(bottom);
  int empty = EmptyColumns(bottom);
  if (empty == columns) return {};
  if (empty >= 4) {
    --Luck().Pick(gaps).to;
    return Plan{.blocks = {}, .fills = gaps}.Make(round, Filled);
  }
  std::optional<Block> under = AnyLongerThan(1, bottom);
  if (!under || empty == 0) return {};

  Row row = Plan{.blocks = {}, .fills = gaps}.Make(round, Filled);
  std::optional<Block> longer = empty == 1 ? AnyLongerThan(2, bottom) : std::nullopt;
  if (longer) {
    row.push_back(PutAt(longer->pos, RowGeneration::MakeBlockClamped(round, 2, longer->length - 1)));
  } else {
    row.push_back(PutAt(under->pos, RowGeneration::MakeBlockUpTo(round, under->length - 1)));
  }
  if (empty == 1 && !longer) {
    std::vector<int> free;
    for (int column = 0; column < columns; ++column)
      if (column != under->pos && column != under->pos + 1 && column != gaps[0].from) free.push_back(column);
    row.push_back(PutAt(Luck().Pick(free), RowGeneration::MakeBlockOfLength(1)));
  }
  return Sorted(row);
}

std::optional<Row> Fit1(const PlayedRound& round, const Row& bottom) {
  if (bottom.empty()) return {};
  return RowGeneration::SplitBlock(round, Luck().Pick(bottom));
}

std::optional<Row> Fit1Match(const PlayedRound& round, const Row& bottom) {
  if (bottom.empty()) return RowGeneration::NextRowBlocks(round);
  if (EmptyColumns(bottom) < 3) return {};
  return RowGeneration::FillRowGaps(round, bottom, 0, columns - 1);
}

// A new block lies under the chosen one's end and reaches up to a gap. Pushed into the gap, it lets the other
// one down.
Row Fit1Yield(const PlayedRound& round, const Row& bottom) {
  std::vector<size_t> candidates = LongerThan(0, bottom);
  Luck().Shuffle(candidates);
  Row mirrored = Mirrored(bottom);
  for (size_t place : candidates) {
    bool isRightFirst = OneIn(2);
    for (bool isRight : {isRightFirst, !isRightFirst}) {
      const Row& seen = isRight ? bottom : mirrored;
      const Block& block = seen[isRight ? place : seen.size() - 1 - place];
      std::optional<int> gap = FarthestGap(seen, EndOf(block));
      if (!gap) continue;
      Plan plan{.blocks = {{EndOf(block) - 1, *gap - 1}},
                .fills = {{0, block.pos - 1}, {*gap + 1, columns - 1}}};
      if (!isRight) plan.Mirror();
      return plan.Make(round, Filled);
    }
  }
  return RowGeneration::NextRowBlocks(round);
}

Row Fit1Fill(const PlayedRound& round, const Row& bottom) {
  Board board;
  for (const Block& block : bottom) board.Put(block);
  std::vector<std::pair<Block, rules::SlideRange>> movable;
  for (const Block& block : bottom) {
    rules::SlideRange range = rules::GetSlideRange(board, block);
    if (range.left != range.right) movable.push_back({block, range});
  }
  if (movable.empty()) return RowGeneration::NextRowBlocks(round);
  auto [block, range] = Luck().Pick(movable);
  int column = Luck().Int(range.left, range.right - 1);
  return RowGeneration::SplitBlock(round, PutAt(column < block.pos ? column : column + 1, block));
}

}  // namespace

EWeaponName GetEWeaponName(std::string_view name) {
  auto found = std::ranges::find(names, name);
  if (found != names.end()) return static_cast<EWeaponName>(found - names.begin());
  int number = -1;
  auto [end, error] = std::from_chars(name.data(), name.data() + name.size(), number);
  bool isNumber = error == std::errc() && end == name.data() + name.size();
  bool isWeapon = isNumber && number >= 0 && number < static_cast<int>(names.size());
  return isWeapon ? static_cast<EWeaponName>(number) : EWeaponName::fit1_yield;
}

std::string_view NameOf(EWeaponName weapon) { return names[static_cast<size_t>(weapon)]; }

std::optional<Row> MakeRowToFit(const PlayedRound& round, EWeaponName weapon, const Row& bottom) {
  switch (weapon) {
    case EWeaponName::fit0:
      return Fit0(round, bottom, {FilledWithoutSingles, 2, ChooseLong});
    case EWeaponName::fit0_big_block:
      return Fit0(round, bottom, {FilledWithBigBlocks, 4, ChooseBig});
    case EWeaponName::fit0_drop:
      return Fit0Drop(round, bottom);
    case EWeaponName::fit1:
      return Fit1(round, bottom);
    case EWeaponName::fit1_match:
      return Fit1Match(round, bottom);
    case EWeaponName::fit1_fill:
      return Fit1Fill(round, bottom);
    case EWeaponName::fit1_yield:
    case EWeaponName::base_random:
      break;
  }
  return Fit1Yield(round, bottom);
}

}  // namespace game
