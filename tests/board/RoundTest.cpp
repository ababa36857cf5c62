#include <gtest/gtest.h>

#include "app/Resets.h"
#include "base/Random.h"
#include "board/BoardModel.h"
#include "board/headless/HeadlessGame.h"
#include "board/headless/HeadlessScreen.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"

using namespace game;

namespace {

// A game in the process as it is when the player opens it for the first time, the guide left out.
class Round : public testing::Test {
 protected:
  void SetUp() override {
    HeadlessGame::Install("content", 1);
  }
  void TearDown() override { Resets::Run(); }
};

Move AnyMove() {
  std::vector<Move> moves;
  for (const Block& block : BoardModel::GetBlocks()) {
    if (!block.IsThere()) continue;
    rules::SlideRange range = BoardModel::GetSlideRange(block);
    for (int to = range.left; to <= range.right; ++to)
      if (to != Board::ColumnOf(block.pos)) moves.push_back({to - Board::ColumnOf(block.pos), 0, block.pos});
  }
  return engine::Random::Shared().Pick(moves);
}

}  // namespace

TEST_F(Round, GoesFromTheFirstSlideToGameOver) {
  HeadlessGame::Start();
  EXPECT_EQ(HeadlessGame::Status(), GamesStatus::Idle);
  EXPECT_GE(BoardModel::StackHeight(), 2);
  int slides = 0;
  while (!HeadlessGame::IsRoundOver()) {
    ASSERT_TRUE(HeadlessGame::Slide(AnyMove()));
    ASSERT_LT(++slides, 5000);
  }
  EXPECT_EQ(GameGlobals::CurGameStatus.SlideNumber, slides);
  EXPECT_EQ(BoardModel::StackHeight(), Board::rows);
}
