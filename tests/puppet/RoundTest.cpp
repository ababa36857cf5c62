#include <fmt/format.h>
#include <gtest/gtest.h>

#include "base/Json.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/BoardScreen.h"
#include "input/Touches.h"
#include "puppet/Player.h"
#include "scene/World.h"
#include "screen/board/BlockItem.h"
#include "screen/board/GamePlayDialog.h"
#include "screen/effects/EffectController.h"
#include "screen/effects/RescueEffects.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "strategy/record/RecordKeeper.h"
#include "strategy/record/RecordPlayer.h"

namespace game {

using engine::Touches;

namespace {

engine::Vec2 MiddleOf(int cell) { return BoardScreen::Current().GetSpecialStarPosition(cell); }

constexpr float cell = 58;  // pixels on the puppet's screen

}  // namespace

// Whoever tunes the rows sees which of them were made to help.
TEST(Round, DevelopersAreToldOfHelpingRows) {
  for (bool isDebug : {true, false}) {
    Player player({fmt::format("host isDebug {}", isDebug)});
    BoardScreen::Current().ShowToast("a helping row");
    EXPECT_EQ(player.Do("tree toasts").find("a helping row") != std::string::npos, isDebug);
  }
}

TEST(Round, AnOfferGoesWithItsBlock) {
  Player player;
  auto& view = *engine::Object::Find("GamePlayDialog")->Get<GamePlayDialog>();
  auto& rescue = view.Owner().GetOrAdd<EffectController>().Get<RescueEffects>();
  rescue.ShowOffer(*view.GetBlockItemByPosIndex(Player::AnySlide()->cell));
  ASSERT_TRUE(rescue.IsOffering());
  view.ShowAnew(CurrentBoard::GetBoard());  // all blocks get other views
  player.Do("wait 0.1");
  EXPECT_FALSE(rescue.IsOffering());
  EXPECT_FALSE(engine::Object::Find("B421(Clone)"));
}

// Blocks that are cut by bronze, taken by gold or frozen leave no false picture behind.
TEST(Round, ThePlayerSeesWhatLiesOnTheBoard) {
  Player player;
  for (int slides = 0; slides < 120 && player.SlideWell(); ++slides) {
    for (const Block& block : CurrentBoard::GetBlocks()) {
      if (!block.IsThere()) continue;
      auto item = dynamic_cast<BlockItem*>(BoardScreen::Current().GetBlockTouchHandler(block.pos));
      ASSERT_TRUE(item) << "after slide " << slides << " nothing is seen in cell " << block.pos;
      ASSERT_EQ(item->GetLength(), block.length) << "after slide " << slides << " in cell " << block.pos;
    }
  }
}

// The offer comes only to who has a score worth saving, so not in each round.
TEST(Round, GoesOnAfterASecondChance) {
  Player player;
  player.takesChances = true;
  for (int rounds = 0; rounds < 20; ++rounds) {
    while (player.chances == 0 && player.SlideCarelessly()) {
    }
    if (player.chances > 0) break;
    // A best is celebrated first, and a new mini game shown.
    for (int taps = 0; taps < 5 && player.Do("state") == "GameOverEnd"; ++taps) {
      player.Do("wait 3");
      player.Do("back");
      player.Do("wait 1");
    }
    player.Do("until Idle");
  }
  ASSERT_EQ(player.chances, 1);
  EXPECT_TRUE(player.SlideWell());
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

// A strategy that is kind beyond measure lets each rising row clear; the board must not play by itself for
// ever.
TEST(Round, ThePlayerHasHisTurnWhateverTheRowsAreLike) {
  std::string modules;
  for (std::string_view name : {"help", "plain", "hard"})
    modules +=
        fmt::format(R"({}{{"module_name":"{}","module_cfg":[{{}},["fit",[{{"fit1":{{"weight":1}}}}]]]}})",
                    modules.empty() ? "" : ",", name);
  Player player({fmt::format("host topic-8w60in6cv/module_lib [{}]", modules)});
  EXPECT_TRUE(player.SlideWell());
}

// Leaving is no way to get rid of the ice that has just come.
TEST(Round, GoesOnExactlyWhereThePlayerLeftIt) {
  std::filesystem::path folder = std::filesystem::path(testing::TempDir()) / "tideline-left-round";
  std::filesystem::remove_all(folder);
  std::string data = "data " + folder.string(), board;
  {
    Player player(
        {data, R"(host topic-8fu9e8567/ice_block_general_strategy {"score_list": [0], "step_gap": [2]})"});
    while (!std::ranges::any_of(CurrentBoard::GetBlocks(), &Block::IsFrozen)) ASSERT_TRUE(player.SlideWell());
    board = player.Do("board");
  }
  EXPECT_EQ(Player({data}).Do("board"), board);
  std::filesystem::remove_all(folder);
}

// Whoever is quicker than the rising row must not have to press again.
TEST(Finger, ThatComesDownEarlyTakesItsBlock) {
  auto slideOnce = [](Player& player) {
    Move move = *Player::AnySlide();
    player.Do(fmt::format("slide {} {}", move.cell, move.dx));
    player.Do("until RiseStart");
  };
  Move next;
  engine::Vec2 at;
  {
    Player scout;  // the same round, to see where a block will lie
    slideOnce(scout);
    scout.Do("until Idle");
    next = *Player::AnySlide();
    at = MiddleOf(next.cell);
  }
  Player player;
  slideOnce(player);
  Touches::Down(0, at);
  player.Do("until Idle");
  int slides = GameGlobals::Round.slides;
  auto way = static_cast<float>(next.dx) * cell;
  for (float share : {0.05f, 0.3f, 0.6f, 1.f, 1.05f}) {
    Touches::Move(0, at + engine::Vec2{way * share, 0});
    player.Do("wait 0.0166");
  }
  Touches::Up(0, at + engine::Vec2{way * 1.05f, 0});
  player.Do("wait 0.1");
  EXPECT_EQ(GameGlobals::Round.slides, slides + 1);
}

// A call comes while the block is on its way.
TEST(Finger, ThatIsInterruptedSlidesNothing) {
  Player player;
  player.Do("wait 0.5");
  Move move = *Player::AnySlide();
  engine::Vec2 from = MiddleOf(move.cell);
  Touches::Down(0, from);
  player.Do("wait 0.05");
  Touches::Move(0, from + engine::Vec2{static_cast<float>(move.dx) * cell, 0});
  player.Do("wait 0.05");
  ASSERT_NE(MiddleOf(move.cell), from);
  player.Do("pause");
  player.Do("resume");
  player.Do("wait 0.5");
  EXPECT_EQ(player.Do("state"), "Idle");
  EXPECT_EQ(MiddleOf(move.cell), from);
}

TEST(Finger, ASecondOneMovesNothing) {
  Player player;
  player.Do("wait 0.5");
  Move move = *Player::AnySlide();
  int other = -1;
  for (const Block& block : CurrentBoard::GetBlocks())
    if (block.IsThere() && block.pos != move.cell) other = block.pos;
  engine::Vec2 otherPlace = MiddleOf(other), from = MiddleOf(move.cell);
  Touches::Down(0, from);
  player.Do("wait 0.05");
  Touches::Down(1, otherPlace);
  player.Do("wait 0.05");
  Touches::Move(1, otherPlace + engine::Vec2{cell, 0});
  Touches::Move(0, from + engine::Vec2{static_cast<float>(move.dx) * cell / 4, 0});
  player.Do("wait 0.05");
  EXPECT_EQ(MiddleOf(other), otherPlace);
  EXPECT_NE(MiddleOf(move.cell), from);
  Touches::Up(1, otherPlace);
  Touches::Up(0, from);
  player.Do("wait 0.5");
  EXPECT_EQ(MiddleOf(move.cell), from);
}

// A new part of the record begins with a tool, and each part plays on a scene of its own.
TEST(Round, IsPlayedAgainPartByPart) {
  struct Moment {
    Board board;
    int score;
    bool operator==(const Moment&) const = default;
    static Moment Now() { return {CurrentBoard::GetBoard(), PlayerProfile::CurScore()}; }
  };
  Player player({R"(host Application.RecordStrategy {"record_switch":"on"})"});
  std::vector<RecordBlocksData> parts;
  std::vector<Moment> ends;
  auto playPart = [&](int slides) {
    while (slides-- > 0) ASSERT_TRUE(player.SlideWell());
    player.Do("wait 1");
    parts.push_back(RecordKeeper::Instance().GetRecord());
    ends.push_back(Moment::Now());
  };
  playPart(6);
  player.UseTool();
  playPart(6);

  GameGlobals::IsReplaying = true;
  RecordPlayer::Instance().Play(parts);
  engine::World::Load("GameScene3");
  size_t seen = 0;
  for (int tenths = 0; tenths < 1200 && seen < ends.size(); ++tenths) {
    player.Do("wait 0.1");
    if (Moment::Now() == ends[seen]) ++seen;
  }
  EXPECT_EQ(seen, ends.size()) << "parts of the round were seen to their end";
  player.Do("wait 3");
  EXPECT_EQ(Moment::Now(), ends.back());
}

}  // namespace game
