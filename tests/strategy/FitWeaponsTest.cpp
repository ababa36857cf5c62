/*
 * Tests the weapons that make a new row to suit the lowest row of the board. A random lowest row
 * goes to the weapon, the row it makes rises under it, the blocks fall, and each test then looks
 * at the resulting board for what its weapon promises. Names of weapons are read in a test of
 * their own.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "app/Resets.h"
#include "base/Random.h"
#include "board/Picture.h"
#include "board/model/PlayedRound.h"
#include "board/rules/BoardSimulator.h"
#include "board/rules/Rules.h"
#include "state/records/RoundStatus.h"
#include "strategy/weapons/FitWeapons.h"

using namespace game;

namespace {

// Each weapon gets hundreds of different lowest rows, and every row it makes is tried on the board.
class FitWeapons : public testing::Test {
 protected:
  // A fixed seed gives the same rows on each run, so a failure can be repeated.
  FitWeapons() { engine::Random::Shared().Seed(5); }
  ~FitWeapons() override { Resets::Run(); }

  // The board handed over is empty and the counts are fresh, so the weapon has to work from bottom
  // alone. It gives nothing when it has no row for it.
  static std::optional<Row> Generate(EWeaponName weapon, const Row& bottom) {
    Board board;
    RoundStatus counts;
    return MakeRowToFit({board, counts}, weapon, bottom);
  }
  // Positions count on from row to row, so those below Board::columns belong to the lowest one.
  static Row BottomOf(const Board& board) {
    Row row;
    for (const Block& block : board.Blocks())
      if (block.IsThere() && block.pos < Board::columns) row.push_back(block);
    return row;
  }
  // Goes from left to right, leaving a random gap and then placing a block, cut off at the edge:
  // at two columns before the end a length of 4 becomes 2. Full rows are drawn again, since they
  // have no gap left to work with.
  static Row AnyBottom() {
    engine::Random& luck = engine::Random::Shared();
    while (true) {
      Row row;
      for (int column = luck.Int(0, 2); column < Board::columns; column += luck.Int(0, 2)) {
        int length = std::min(luck.Int(1, 4), Board::columns - column);
        row.push_back({.length = length, .color = BlockColor::Blue, .pos = column});
        column += length;
      }
      Board board;
      for (const Block& block : row) board.Put(block);
      if (!row.empty() && !board.IsRowFull(0)) return row;
    }
  }
  // The board after the row has risen under the lowest one and everything has fallen.
  static Board Risen(const Row& bottom, const Row& row) {
    Board board;
    for (const Block& block : bottom) board.Put(block);
    EXPECT_TRUE(rules::Rise(board, row));
    // Counted before anything falls: blocks that overlap would not all be found on the board, and
    // the sum would be too small. DropBlocks leaves full rows where they are, which is why the
    // tests can look for them afterwards.
    int blocks = 0;
    for (const Block& block : board.Blocks()) blocks += block.IsThere();
    EXPECT_EQ(blocks, static_cast<int>(bottom.size() + row.size())) << "blocks of the row overlap";
    rules::DropBlocks(board);
    return board;
  }
  // Stops at the first failure, so that one fault doesn't print hundreds of boards. Lowest rows
  // for which the weapon has no answer are passed over; the count at the end keeps a weapon that
  // nearly always declines from passing unnoticed.
  template <class Check>
  static void ForManyRows(EWeaponName weapon, Check check) {
    int made = 0;
    for (int i = 0; i < 500 && !testing::Test::HasFailure(); ++i) {
      Row bottom = AnyBottom();
      std::optional<Row> row = Generate(weapon, bottom);
      if (!row) continue;
      ++made;
      EXPECT_TRUE(std::ranges::is_sorted(*row, {}, &Block::pos));
      check(bottom, *row, Risen(bottom, *row));
    }
    EXPECT_GT(made, 200);
  }
};

}  // namespace

TEST_F(FitWeapons, Fit1LetsABlockDropThatCompletesTheRow) {
  ForManyRows(EWeaponName::fit1, [](const Row& bottom, const Row&, const Board& board) {
    EXPECT_TRUE(board.IsRowFull(0)) << testing::PrintToString(bottom.size()) << Drawn(board);
  });
}

// A stack one row high with that row full means that no block of the lowest row was left lying on
// the new one.
TEST_F(FitWeapons, Fit1MatchLetsAllBlocksDrop) {
  ForManyRows(EWeaponName::fit1_match, [](const Row&, const Row&, const Board& board) {
    EXPECT_TRUE(board.IsRowFull(0));
    EXPECT_EQ(board.StackHeight(), 1);
  });
  // ForManyRows passes over refusals, so the refusal is checked here: two blocks of three with two
  // free columns beside them.
  EXPECT_FALSE(Generate(EWeaponName::fit1_match, BottomOf(Picture("aaabbb.."))));
}

// The full row may come from the fall itself or from a slide that the simulator finds; either is
// enough.
TEST_F(FitWeapons, YieldAndFillAreOneSlideAwayFromAFullRow) {
  for (EWeaponName weapon : {EWeaponName::fit1_yield, EWeaponName::fit1_fill})
    ForManyRows(weapon, [&](const Row&, const Row&, const Board& board) {
      EXPECT_TRUE(board.IsRowFull(0) || BoardSimulator::Explore(board).clearedRows > 0)
          << NameOf(weapon) << "\n"
          << Drawn(board);
    });
}

TEST_F(FitWeapons, Fit0OnlyNearlyFits) {
  for (EWeaponName weapon : {EWeaponName::fit0, EWeaponName::fit0_big_block})
    ForManyRows(weapon, [&](const Row& bottom, const Row& row, const Board& board) {
      // Holds the new row alone, so that IsFree tells whether a column under a block of the lowest
      // row is open.
      Board below;
      for (const Block& block : row) below.Put(block);
      // One column keeps a long block from dropping.
      auto nearlyDrops = [&](const Block& block) {
        int free = 0;
        for (int column = block.pos; column < block.pos + block.length; ++column)
          free += below.IsFree(column);
        bool isFreeAtAnEnd = below.IsFree(block.pos) || below.IsFree(block.pos + block.length - 1);
        return block.length > 1 && free == 1 && isFreeAtAnEnd;
      };
      // Lowest rows made up of single blocks are left out of both checks, as a block of length 1
      // can't lie partly over a gap.
      bool hasLong = std::ranges::any_of(bottom, [](const Block& block) { return block.length > 1; });
      if (!hasLong) return;
      EXPECT_TRUE(std::ranges::any_of(bottom, nearlyDrops)) << NameOf(weapon) << "\n" << Drawn(board);
      EXPECT_FALSE(board.IsRowFull(0)) << NameOf(weapon) << "\n" << Drawn(board);
    });
}

// With one block of 3 there are 8 - 3 = 5 free columns, and the new row covers 4 of them. Where
// fewer than 4 are free, nothing is asked of the row's length.
TEST_F(FitWeapons, Fit0DropFillsAllGapsButOne) {
  ForManyRows(EWeaponName::fit0_drop, [](const Row& bottom, const Row& row, const Board&) {
    int gaps = Board::columns, covered = 0;
    for (const Block& block : bottom) gaps -= block.length;
    for (const Block& block : row) covered += block.length;
    if (gaps >= 4) EXPECT_EQ(covered, gaps - 1);
  });
}

// A number in text form is taken as well, and 4 stands for fit1. Other spelling, numbers outside
// the list and a number with letters after it all end up as fit1_yield, so a faulty configuration
// still leads to a usable weapon.
TEST_F(FitWeapons, NamesAreExactAndAnythingElseYields) {
  EXPECT_EQ(GetEWeaponName("fit0_drop"), EWeaponName::fit0_drop);
  EXPECT_EQ(GetEWeaponName("4"), EWeaponName::fit1);
  for (const char* name : {"Fit0", "fit2_fill", "8", "-1", "", "1x"})
    EXPECT_EQ(GetEWeaponName(name), EWeaponName::fit1_yield) << name;
}
