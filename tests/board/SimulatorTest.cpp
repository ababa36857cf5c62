#include <gtest/gtest.h>

#include "board/Picture.h"
#include "board/rules/BoardSimulator.h"

using namespace game;

TEST(Simulator, PrefersTheClearThatThePlayerWouldOverlook) {
  struct Case {
    const char* what;
    std::string_view board;
    std::optional<Move> hint;
  };
  for (const Case& c : {Case{"nothing falls: no hint", "aabb....", {}},
                        {"only the row below",
                         "aa......"
                         "bbbbcc..",
                         Move{6, 0, 8}},
                        {"two rows down before the row below",
                         "aa......"
                         "bbbbc..."
                         "dddddd..",
                         Move{6, 0, 16}},
                        {"stones are never pushed",
                         "SS......"
                         "bbbbcc..",
                         {}}}) {
    EXPECT_EQ(BoardSimulator::FindHint(Picture(c.board)), c.hint) << c.what;
  }
}

TEST(Simulator, ScoresHowHardABoardIs) {
  EXPECT_EQ(BoardSimulator::BoardScore(Board()), 26);
  Board tower;
  for (int row = 0; row < 9; ++row) tower.Put({.length = 4, .pos = row * 8 + 2});
  EXPECT_GT(BoardSimulator::BoardScore(tower), 80);
}

TEST(Simulator, KnowsWhenASlideClearsGold) {
  Board board = Picture(
      "aa......"
      "bbbbGG..");
  EXPECT_EQ(BoardSimulator::GoldHitCell(board, {6, 0, 8}), 4);
  EXPECT_EQ(BoardSimulator::GoldHitCell(board, {5, 0, 8}), -1);
}
