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

TEST(Simulator, KnowsTheGoldThatGoesWithASlide) {
  struct Case {
    const char* what;
    std::string_view board;
    Move slide;
    std::optional<int> gold;
  };
  for (const Case& c : {Case{"in the row that fills",
                             "aa......"
                             "bbbbGG..",
                             {6, 0, 8},
                             4},
                        {"not the one that lies higher",
                         "aa....G."
                         "GG..bbbb",
                         {2, 0, 8},
                         0},
                        {"the block itself falls in",
                         "GG......"
                         "bbbbcc..",
                         {6, 0, 8},
                         8},
                        {"no row fills",
                         "aa......"
                         "bbbbGG..",
                         {5, 0, 8},
                         {}}})
    EXPECT_EQ(BoardSimulator::GoldClearedBy(c.slide, Picture(c.board)), c.gold) << c.what;
}

TEST(Simulator, NamesTheBlocksThatAreWorthAPush) {
  auto found =
      BoardSimulator::Explore(Picture("a......."
                                      "bb......"
                                      "ccccdd.."));
  auto cells = [](std::initializer_list<size_t> all) {
    BoardSimulator::Findings::Cells cells;
    for (size_t cell : all) cells.set(cell);
    return cells;
  };
  EXPECT_EQ(found.clearing, cells({8})) << "it falls into the gap";
  EXPECT_EQ(found.lowering, cells({8, 16})) << "and each of the two takes a row from the stack";
}
