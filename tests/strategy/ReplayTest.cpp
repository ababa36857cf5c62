#include <fmt/format.h>
#include <gtest/gtest.h>

#include "app/Resets.h"
#include "assets/Files.h"
#include "base/Random.h"
#include "board/BoardModel.h"
#include "board/Picture.h"
#include "board/headless/HeadlessGame.h"
#include "board/headless/HeadlessScreen.h"
#include "board/neighbours/RoundAds.h"
#include "device/Preferences.h"
#include "host/LocalHost.h"
#include "scene/World.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "strategy/StrategyRoom.h"
#include "strategy/record/PlayManager.h"
#include "strategy/record/RecordManager.h"

using namespace game;

namespace {

// What a round looked like before each of its slides, and at the end.
using Film = std::map<int, std::pair<Board, int>>;

struct Videos : RoundAds {
  bool HaveRewardAd() override { return true; }
};

class Replay : public testing::Test {
 protected:
  Videos videos;
  LocalHost phone = LocalHost::FromFile("content/host/settings.json");
  Film film;

  // Special blocks come thick and fast.
  void SetUp() override {
    phone.Set("topic-8dkv1wgs3/distribution", R"({"count_per_length":50,"distribution":[[1]]})");
    phone.Set("topic-8fu9e8567/ice_block_feature_strategy", R"({"first_ice_block_score_ratio":0.01})");
    phone.Set("topic-8dkv1wgs3/special_block_ratio",
              R"({"show_gold_when_ad_received":0,"split_gold_rainbow_distribution":[50,50,0]})");
  }
  void TearDown() override {
    Resets::Run();
    Host::Use(nullptr);
    RoundAds::Register(nullptr);
    engine::Preferences::DeleteAll();
  }
  // Opens the game as it is after the demonstration, which isn't recorded.
  void Open(uint64_t seed) {
    Resets::Run();
    engine::Preferences::DeleteAll();
    engine::Files::SetFolder("content");
    engine::Random::Shared().Seed(seed);
    Host::Use(&phone);
    HeadlessGame::SkipGuide();
    ManagerLocalData::SetInt("IS_MOVIE_MODE_SHOWED", 1);
    RoundAds::Register(&videos);
    film.clear();
  }
  void Watch() {
    if (HeadlessGame::IsIdle() || HeadlessGame::IsRoundOver())
      film[GameGlobals::SlideStep] = {BoardModel::GetBoard(), PlayerProfile::CurScore()};
  }
  void Think(double seconds) {
    for (; seconds > 0; seconds -= engine::World::longestFrame) {
      engine::World::Frame(engine::World::longestFrame);
      Watch();
    }
  }
};

// Clears what it sees, else pushes anything.
Move ChooseMove(engine::Random& player) {
  if (std::optional<Move> hint = BoardModel::FindClearHint()) return *hint;
  std::vector<Move> moves;
  for (const Block& block : BoardModel::GetBlocks()) {
    if (!block.IsThere()) continue;
    rules::SlideRange range = BoardModel::GetSlideRange(block);
    for (int to = range.left; to <= range.right; ++to)
      if (to != Board::ColumnOf(block.pos)) moves.push_back({to - Board::ColumnOf(block.pos), 0, block.pos});
  }
  return player.Pick(moves);
}

}  // namespace

TEST_F(Replay, ShowsTheSameBoardsAndScoresAgain) {
  GameStatus met;  // all kinds of chance must have had their turn
  for (uint64_t seed = 1; seed <= 3; ++seed) {
    Open(seed);
    phone.Set("topic-8w727xysx/settings",
              fmt::format(R"({{"switch":{},"available_round":[1,-1]}})", seed % 2 == 0));
    StrategyRoom::Open();
    ManagerLocalData::SetInt("TOTAL_ROUND", 3);  // a new player gets no second chance
    ManagerLocalData::SetInt("SCORE_BEST", 20000);
    ManagerLocalData::SetInt("SCORE_CUR", 0);
    HeadlessGame::Start();
    HeadlessGame::Screen().takesSecondChance = true;
    engine::Random player(seed);
    Think(0);
    while (!HeadlessGame::IsRoundOver() && GameGlobals::SlideStep < 80) {
      HeadlessGame::Slide(ChooseMove(player));
      Watch();
      Think(player.Int(0, 1));
    }
    Film seen = film;
    RecordBlocksData record = RecordManager::Instance().GetRecord();
    met.SpecialBronze += GameGlobals::CurGameStatus.SpecialBronze;
    met.SpecialGoldEliminateCount += GameGlobals::CurGameStatus.SpecialGoldEliminateCount;
    met.UseSecondChanceCount += GameGlobals::CurGameStatus.UseSecondChanceCount;
    met.IceChanceNum += GameGlobals::CurGameStatus.IceChanceNum;

    Open(seed + 100);
    StrategyRoom::Open();
    PlayManager::Instance().Play({record});
    GameGlobals::IsReplaying = true;
    HeadlessGame::Start();
    int last = seen.rbegin()->first;
    for (int seconds = 0; seconds < 500 && !film.contains(last); ++seconds) Think(1);
    Think(20);
    for (auto& [step, moment] : seen) {
      auto& [board, score] = moment;
      ASSERT_TRUE(film.contains(step)) << "round " << seed << " ends before slide " << step << " of " << last;
      ASSERT_EQ(Drawn(film[step].first), Drawn(board)) << "round " << seed << ", slide " << step;
      ASSERT_EQ(film[step].first, board) << "round " << seed << ", slide " << step << ": colours";
      ASSERT_EQ(film[step].second, score) << "round " << seed << ", slide " << step;
    }
  }
  EXPECT_GT(met.SpecialBronze, 0);
  EXPECT_GT(met.SpecialGoldEliminateCount, 0);
  EXPECT_GT(met.IceChanceNum, 0);
  EXPECT_GT(met.UseSecondChanceCount, 0);
}
