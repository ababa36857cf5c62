#include <gtest/gtest.h>

#include "board/Picture.h"
#include "board/rules/Rules.h"
#include "state/records/SpecialKind.h"

using namespace game;
using namespace game::rules;

TEST(Rules, ABlockSlidesAsFarAsThereIsRoom) {
  Board board = Picture("..bb..c.");
  EXPECT_EQ(GetSlideRange(board, *board.GetBlockAt(2)), (SlideRange{0, 4}));
  EXPECT_FALSE(Slide(board, {3, 0, 2})) << "there is a block in the way";
  EXPECT_FALSE(Slide(board, {1, 0, 3})) << "no block begins here";
  EXPECT_TRUE(Slide(board, {2, 0, 2}));
  EXPECT_EQ(Drawn(board), "....aab.\n");
  EXPECT_FALSE(Slide(board, {-5, 0, 4})) << "out of the row";
}

TEST(Rules, OnlyStonesWithRoomMeansNoMove) {
  EXPECT_FALSE(CanAnyBlockSlide(Picture("SS......")));
  EXPECT_TRUE(CanAnyBlockSlide(Picture("SS.a....")));
  EXPECT_FALSE(CanAnyBlockSlide(Picture("aaaabbbb")));
}

TEST(Rules, BlocksFallUntilSomethingHoldsThem) {
  Board board = Picture(
      "....aaaa"  // follows the one below it
      "....bb.."
      ".ccc...."  // rests on its right end
      "...d....");
  std::vector<Fall> falls = DropBlocks(board);
  EXPECT_EQ(Drawn(board),
            ".aaabbbb\n"
            "...abb..\n");
  EXPECT_EQ(falls, (std::vector<Fall>{{-2, 20}, {-2, 28}}));
  EXPECT_FALSE(CanAnyBlockFall(board));
  EXPECT_TRUE(DropBlocks(board).empty());
}

TEST(Rules, EachFurtherRowOfOneClearCountsTwice) {
  Board board = Picture(
      "aaabbbBB"
      "a......."
      "aaaabbcc");
  Clear clear = ClearFullRows(board, {.cell = 1});
  EXPECT_EQ(clear.score, (4 + 2 + 2) + 2 * (3 + 3 + 2 * 2));
  EXPECT_EQ(clear.rows, (std::vector{0, 2}));
  ASSERT_EQ(clear.specials.size(), 1u);
  EXPECT_EQ(clear.specials[0].pos, 22);
  EXPECT_EQ(Drawn(board), "a.......\n........\n");
}

TEST(Rules, WhatABlockIsWorth) {
  auto worth = [](SpecialKind kind) {
    return WorthOf({.length = 2, .special = kind}, {.cell = 3, .stone = 4});
  };
  EXPECT_EQ(worth(SpecialKind::Plain), 6);
  EXPECT_EQ(worth(SpecialKind::Gold), 12);
  EXPECT_EQ(worth(SpecialKind::Collect_1), 12);
  EXPECT_EQ(worth(SpecialKind::Stone), 24);
  EXPECT_EQ(worth(SpecialKind::Stone_Collect_4), 6);
}

TEST(Rules, AFrozenBlockStaysForAnotherClear) {
  Board board = Picture("FFFFaabb");
  Clear clear = ClearFullRows(board, {});
  EXPECT_EQ(clear.frozen, 1);
  EXPECT_EQ(Drawn(board), "aaaa....\n");
  EXPECT_EQ(board.GetBlockAt(0)->ice, 1);

  board = Picture("FFFF....");
  board.Put({.length = 4, .pos = 4, .ice = 2});
  ClearFullRows(board, {});
  EXPECT_TRUE(HasFullRow(board)) << "nothing but ice: the row is still full and goes with the next clear";
  ClearFullRows(board, {});
  EXPECT_EQ(board.StackHeight(), 0);
}

TEST(Rules, TheStackRisesUntilItReachesTheTop) {
  Board board = Picture("aa...b..");
  Row next{{.length = 3, .pos = 1}};
  ASSERT_TRUE(Rise(board, next));
  EXPECT_EQ(Drawn(board), "aa...b..\n.aaa....\n");
  while (board.StackHeight() < board.Rows()) ASSERT_TRUE(Rise(board, next));
  Board full = board;
  EXPECT_FALSE(Rise(board, next));
  EXPECT_EQ(board, full);
}

TEST(Rules, ARisingRowIsFullWhenBlocksDropIntoItsGaps) {
  Row row{{.length = 4, .pos = 0}, {.length = 2, .pos = 4}};
  EXPECT_TRUE(WouldClearAfterRise(Picture("......aa"), row));
  EXPECT_FALSE(WouldClearAfterRise(Picture(".....aaa"), row));
  EXPECT_FALSE(WouldClearAfterRise(Picture("......aa"), {}));
}

TEST(Board, CellsOutsideAreAnsweredNotRaised) {
  Board board = Picture("aa......");
  EXPECT_FALSE(board.IsFree(-1));
  EXPECT_FALSE(board.IsFree(1));
  EXPECT_TRUE(board.IsFree(80)) << "one row of air above the board";
  EXPECT_FALSE(board.IsFree(88));
  EXPECT_EQ(board.GetBlockAt(80), nullptr);
  EXPECT_EQ(Board::RowOf(-1), -1);
}

TEST(Board, ASavedBoardComesBackOrIsRefusedWhole) {
  Board board = Picture("aaFFF.GG");
  engine::Json saved = engine::ToJson(board.Blocks());
  EXPECT_EQ(saved[6].Text(), "[2,1,6,3,0,0]");
  EXPECT_EQ(Board::Read(saved), board);

  struct Damage {
    const char* what;
    int slot;
    const char* record;
  };
  for (const Damage& damage : {Damage{"longer than the row", 6, "[3,1,6,0,0,0]"},
                               {"at another cell than its own", 6, "[2,1,30,0,0,0]"},
                               {"over its neighbour", 0, "[4,1,0,0,0,0]"},
                               {"of five numbers", 0, "[2,1,0,0,0]"},
                               {"of a length nobody made", 20, "[-3,1,20,0,0,0]"},
                               {"of a colour that doesn't exist", 6, "[2,6,6,0,0,0]"},
                               {"of a colour below all", 6, "[2,-1,6,0,0,0]"},
                               {"of a kind that doesn't exist", 6, "[2,1,6,105,0,0]"},
                               {"no numbers", 20, "[\"2\",1,20,0,0,0]"}}) {
    engine::Json::List slots = saved.Items();
    slots[static_cast<size_t>(damage.slot)] = engine::Json::Parse(damage.record);
    EXPECT_FALSE(Board::Read(engine::Json::Array(slots))) << damage.what;
  }
  EXPECT_FALSE(Board::Read({})) << "no board at all";

  engine::Json::List slots = saved.Items();
  slots[6] = engine::Json::Parse("[2,0,6,110,0,0]");
  EXPECT_TRUE(Board::Read(engine::Json::Array(slots))) << "water has no colour";
}
