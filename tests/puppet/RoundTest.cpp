#include <fmt/format.h>
#include <gtest/gtest.h>

#include "base/Json.h"
#include "board/BoardModel.h"
#include "board/neighbours/BoardScreen.h"
#include "puppet/Puppet.h"
#include "screen/board/BlockItem.h"

namespace game {

namespace {

// A player who knows the game already.
class Player {
 public:
  Player() {
    _puppet.Do(R"(put GUIDE {"step":0,"end":true})");
    _puppet.Do("put IS_MOVIE_MODE_SHOWED 1");
    _puppet.Do("start");
    _puppet.Do("until Idle");
  }
  std::string Do(std::string_view line) { return _puppet.Do(line); }

  bool SlideWell() {
    std::optional<Move> move = BoardModel::FindClearHint();
    return Slide(move ? move : AnySlide());
  }
  bool SlideCarelessly() { return Slide(AnySlide()); }

 private:
  // A slide by finger, and all that follows. False when the round is over.
  bool Slide(const std::optional<Move>& move) {
    if (!move) return false;
    Do(fmt::format("slide {} {}", move->cell, move->dx));
    Do("wait 0.1");
    for (double waited = 0; waited < 30; waited += 0.1) {
      std::string state = Do("state");
      if (state == "Idle") return true;
      if (state == "GameOverEnd") return false;
      Do("wait 0.1");
    }
    ADD_FAILURE() << "the round stands still at " << Do("state");
    return false;
  }

  static std::optional<Move> AnySlide() {
    for (const Block& block : BoardModel::GetBlocks()) {
      if (!block.IsThere()) continue;
      rules::SlideRange range = BoardModel::GetSlideRange(block);
      int column = BoardModel::ColumnOf(block.pos);
      if (range.left < column) return Move{range.left - column, 0, block.pos};
      if (range.right > column) return Move{range.right - column, 0, block.pos};
    }
    return {};
  }
  Puppet _puppet;
};

}  // namespace

// Blocks that are cut by bronze, taken by gold or frozen leave no false picture behind.
TEST(Round, ThePlayerSeesWhatLiesOnTheBoard) {
  Player player;
  for (int slides = 0; slides < 120 && player.SlideWell(); ++slides) {
    for (const Block& block : BoardModel::GetBlocks()) {
      if (!block.IsThere()) continue;
      auto item = dynamic_cast<BlockItem*>(BoardScreen::Current().GetBlockTouchHandler(block.pos));
      ASSERT_TRUE(item) << "after slide " << slides << " nothing is seen in cell " << block.pos;
      ASSERT_EQ(item->GetLength(), block.length) << "after slide " << slides << " in cell " << block.pos;
    }
  }
}

// Everything between a finger on the glass and the next round: drags, falls, clears, rises, the end.
TEST(Round, IsPlayedByFingerToItsEndAndBeginsAnew) {
  Player player;
  for (int i = 0; i < 10; ++i) ASSERT_TRUE(player.SlideWell());
  for (int slides = 0; player.SlideCarelessly();) ASSERT_LT(++slides, 500);
  EXPECT_NE(player.Do("get SCORE_CUR"), "0");
  player.Do("wait 3");
  player.Do("tap btnAgain");
  player.Do("until Idle");
  EXPECT_TRUE(player.SlideWell());
}

}  // namespace game
