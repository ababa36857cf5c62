#include "board/RoundFixture.h"
#include "board/loops/BonusGameLoop.h"
#include "board/model/CurrentBoard.h"
#include "board/modes/MiniGame.h"
#include "board/rows/WaitingRows.h"
#include "scene/World.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/MiniGames.h"

using namespace game;
using engine::World;

namespace {

// A mini game with this board to begin with, and in depth with these rows.
struct Games : MiniGames {
  Board board;
  std::vector<Row> level;
  bool isTimeUp = false, isWon = false;
  int wins = 0, losses = 0;
  std::function<void()> timeIsUp;

  engine::Json FirstBoard() override { return engine::ToJson(board.Blocks()); }
  void PrepareRows() override {
    WaitingRows::Instance().ClearData();
    WaitingRows::Instance().AddRange(level);
  }
  bool IsTimeUp() override { return isTimeUp; }
  bool IsWon() override { return isWon; }
  void Won() override { ++wins; }
  void Lost() override { ++losses; }
  void WhenTimeIsUp(std::function<void()> action) override { timeIsUp = std::move(action); }
};

}  // namespace

class MiniGameBoard : public RoundFixture {
 protected:
  Games games;
  void SetUp() override {
    RoundFixture::SetUp();
    MiniGames::Register(&games);
  }
};

TEST_F(MiniGameBoard, WithALeverRowsRiseOnlyWhenTheSceneAsks) {
  games.board = Picture(
      "aa......"
      "bbb.cc..");
  HeadlessGame::Start<ToiletGame>();
  EXPECT_EQ(CurrentBoard::GetBoard(), games.board);
  ASSERT_TRUE(HeadlessGame::Slide({1, 0, 8}));
  EXPECT_EQ(Drawn(CurrentBoard::GetBoard()), ".aa.....\naaa.bb..\n");

  // A row on its way refuses slides, and drops the drag that is under way before anything falls.
  ListenToScreen();
  WaitingRows::Instance().ClearData();
  WaitingRows::Instance().Add(RowOf("aaaa...."));
  auto& loop = static_cast<BonusGameLoop&>(*BaseGameLoop::Current());
  loop.AskForRow();
  EXPECT_FALSE(loop.UserCanMove());
  EXPECT_FALSE(HeadlessGame::Slide({1, 0, 9}));
  HeadlessGame::PassUntil([] { return BaseGameLoop::Current()->UserCanMove(); });
  World::Frame(0.01);
  EXPECT_EQ(Drawn(CurrentBoard::GetBoard()), ".aa.....\naaa.....\naaaabb..\n");
  EXPECT_TRUE(Heard("BlocksMoveCancelStart"));
  EXPECT_TRUE(Heard("AddBlocksEnd"));
  EXPECT_FALSE(ManagerLocalData::HaveData("BLOCKS_DATA")) << "the main game's round is safe";
}

TEST_F(MiniGameBoard, InDepthTheFirstEndCounts) {
  for (bool isWon : {true, false}) {
    HeadlessGame::Install("content", 1);
    games = {};
    MiniGames::Register(&games);
    ManagerLocalData::SetInt("SCORE_CUR", 0);
    ManagerLocalData::SetInt("SCORE_BEST", 300000);  // nobody who needs helping rows
    games.level = {RowOf("aa......"), RowOf("b.c....."), RowOf("dddd....")};
    HeadlessGame::Start<GlassGame>();
    EXPECT_EQ(Drawn(CurrentBoard::GetBoard()), "aa......\na.b.....\n") << "two rows stand as they rose";
    games.isWon = isWon;
    HeadlessGame::Screen().Push({5, 0, 2});
    if (!isWon) games.timeIsUp();
    World::Pass(3);
    games.timeIsUp();
    EXPECT_EQ(games.wins, isWon ? 1 : 0);
    EXPECT_EQ(games.losses, isWon ? 0 : 1);
  }
}

TEST_F(MiniGameBoard, InDepthAnEmptyBoardGetsRowsUntilThereIsSomethingToSlide) {
  games.level = {RowOf("aa......"), RowOf("bbbbcc.."), RowOf("dddd....")};
  HeadlessGame::Start<GlassGame>();
  ASSERT_TRUE(HeadlessGame::Slide({6, 0, 8}));
  EXPECT_GT(CurrentBoard::StackHeight(), 0);
}
