#include <algorithm>

#include "base/Log.h"
#include "board/model/CurrentBoard.h"
#include "canvas/Stage.h"
#include "minigames/LeverFixture.h"
#include "screen/board/BlockItem.h"
#include "state/PlayerProfile.h"

namespace game {

namespace {

// The world sinks slowly and evenly; the otter walks 62 units a second.
struct ToiletRunTest : LeverFixture {
  void SetUp() override {
    LeverFixture::SetUp();
    Open("WcScene", MiniGameType::Toilet, "topic-8vlyc9ymq",
         R"({"game_mode": "speed", "countdown_time": 60, "bob_walking_time": 15, "initial_position": 12,
             "upward_speed_strategy": [{"time_progress": [-0.01, 1], "range": [
               {"row_between_bridge": [-100, 1], "upward_speed": 0.2}]}]})");
  }
  static engine::Object& Otter() { return Find("otter"); }
  static float X() { return Otter().Position().x; }
  bool IsTold(std::string_view line) const { return std::ranges::count(diary.lines, line) > 0; }
  static int Level() { return Hub().lever.levels.Level(MiniGameType::Toilet); }
};

}  // namespace

TEST_F(ToiletRunTest, HeWalksOnALevelPlankAndElseShufflesBack) {
  Otter().place.offset.x += 300;
  struct Case {
    float lever, way;  // 1: on, -1: back
  };
  for (auto [lever, way] : {Case{0, 1}, {4.9f, 1}, {355.1f, 1}, {355, -1}, {6, -1}, {5, 0}}) {
    TheLever().Hold(lever);
    float from = X();
    Pass(1);
    EXPECT_NEAR(X() - from, way * 62, 1.5f) << lever;
  }
  TheLever().Hold(20);
  Pass(15);
  float start = X();
  EXPECT_LT(start, -400);
  Pass(1);
  EXPECT_EQ(X(), start) << "no further back than he began";
}

TEST_F(ToiletRunTest, AWonRoundOpensTheNextLevel) {
  TheLever().Hold(0);
  for (int second = 0; second < 20 && Story().Decided() == Ending::None; ++second) Pass(1);
  ASSERT_EQ(Story().Decided(), Ending::Won);
  EXPECT_EQ(ManagerLocalData::GetIntData("mini_game_statusWc"), 5) << "before the panel says so";
  EXPECT_EQ(Level(), 2);
  Pass(5);
  EXPECT_EQ(Level(), 2) << "once";
}

TEST_F(ToiletRunTest, WhenTheTimeIsUpOnlyTheFirstEndCounts) {
  TheLever().Hold(20);
  Pass(59);
  Otter().place.offset.x = 295;
  TheLever().Hold(0);
  Pass(2);
  EXPECT_EQ(Story().Decided(), Ending::Won);
  EXPECT_FALSE(Find("WCGamePlayDialog").Part("fail").IsShown());
}

TEST_F(ToiletRunTest, ALostRoundIsTriedAgainAtTheSameLevel) {
  TheLever().Hold(20);
  Pass(61);
  EXPECT_EQ(Story().Decided(), Ending::Lost);
  EXPECT_TRUE(PlayerProfile::IsMoveLocked);
  EXPECT_EQ(Level(), 1);
}

TEST_F(ToiletRunTest, WhoLeavesBeforeTheEndLosesNothing) {
  Pass(5);
  PlayerProfile::IsMoveLocked = true;
  Tap("quit");
  EXPECT_FALSE(IsTold("mg_wc_chapter_quit=")) << "the round stands still";
  PlayerProfile::IsMoveLocked = false;
  Tap("quit");
  EXPECT_TRUE(IsTold("mg_wc_chapter_quit="));
  EXPECT_TRUE(IsTold("mg_chapter_quit_time=5"));
  engine::World::Pause(), engine::World::Resume();
  EXPECT_FALSE(DialogController::IsOpen("BonusPauseDialog")) << "an ad came, not a call";
  Tap("quit");
  EXPECT_EQ(std::ranges::count(diary.lines, "mg_wc_chapter_quit="), 1);
  EXPECT_EQ(Story().Decided(), Ending::Left);
  EXPECT_TRUE(Hub().TakeListRequest());
  EXPECT_FALSE(Hub().TakeListRequest());
}

TEST_F(ToiletRunTest, WhoWantsToLeaveWaitsOnlyUntilTheBlocksLieStill) {
  CommandQueue::Send<BlocksCommand>(BlocksCommand::BlocksMoveStart,
                                    AutoPlayer::ChooseInSight(AutoPlayer::Kind::Careless));
  Pass(0.1);
  Tap("quit");
  EXPECT_FALSE(IsTold("mg_wc_chapter_quit="));
  Pass(2);
  EXPECT_TRUE(IsTold("mg_wc_chapter_quit="));
}

// The blocks move by whole pixels, which are large here; what lies on them doesn't shake.
TEST_F(ToiletRunTest, TheLeverRisesEvenly) {
  engine::Stage::Resize({270, 480});
  Pass(5);
  for (int frame = 0; frame < 60; ++frame) {
    float before = TheLever().Angle();
    engine::World::Frame(engine::World::longestFrame);
    ASSERT_GT(TheLever().Angle(), before) << frame;
    ASSERT_LT(TheLever().Angle(), before + 0.15f) << frame;
  }
}

// Whatever is pushed: what the player sees, what the lever feels and the board itself are the same.
TEST_F(ToiletRunTest, TheStackIsSeenAsItIs) {
  const Board& board = CurrentBoard::GetBoard();
  ASSERT_EQ(board.Rows(), Board::mostRows);
  int wrong = 0;
  int listener = engine::Log::Listen([&wrong](engine::LogKind, std::string_view line) {
    wrong += line.starts_with("The player saw another board");
  });
  Play(20, AutoPlayer::Kind::Careless);
  engine::Log::Unlisten(listener);
  EXPECT_EQ(wrong, 0);
  EXPECT_LT(board.StackHeight(), Board::mostRows);

  auto place = [](int cell) { return Find("blocks").ToScreen() * CurrentBoard::CellPosition(cell); };
  int views = 0;
  for (const Block& block : board.Blocks()) {
    if (!block.IsThere()) continue;
    BlockItem* item = Screen().GetBlockItemByPosIndex(block.pos);
    views += item != nullptr;
    if (place(block.pos).y > 0) EXPECT_TRUE(item && item->GetLength() == block.length) << block.pos;
  }
  EXPECT_LT(views, 80) << "nothing is kept of those that nobody sees";
  EXPECT_NEAR(Screen().GetTopBlocksPosY(), place((board.StackHeight() - 1) * Board::columns).y, 1);
}

}  // namespace game
