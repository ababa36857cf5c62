#include "base/Clock.h"
#include "base/DateTime.h"
#include "board/RoundFixture.h"
#include "board/round/PlayerTags.h"
#include "board/round/RoundEnd.h"
#include "scene/World.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/Reports.h"

using namespace game;

namespace {

struct Breaks : Ads {
  bool isAllowed = false, isLoaded = false;
  std::function<void()> closeAd;
  Permission TakeAdTurn(InterAdEntrance) override { return {isAllowed, "too early"}; }
  bool IsAdReady() override { return isLoaded; }
  void PlayAd(AdPlace, std::function<void()> over) override { closeAd = std::move(over); }
};

struct RoundsTold : Reports {
  std::string rounds;
  void RuleEvent(std::string_view name, std::string_view) override {
    if (name.ends_with("_start") || name.ends_with("_over")) rounds.append(name).append(" ");
  }
};

}  // namespace

TEST_F(RoundFixture, TheResultComesAfterTheAdOrAtOnce) {
  HeadlessGame::Start();
  Breaks ads;
  Ads::Register(&ads);
  struct Case {
    bool isAllowed, isLoaded, hasAd;
  };
  for (const Case& c : {Case{false, true, false}, {true, false, false}, {true, true, true}}) {
    ads.isAllowed = c.isAllowed;
    ads.isLoaded = c.isLoaded;
    ListenToScreen();
    RoundEnd::GameOver(GameGlobals::Round);
    engine::World::Frame(0.01);
    EXPECT_EQ(Heard("ShowGameOverDialog"), !c.hasAd);
  }
  ads.closeAd();
  engine::World::Frame(0.01);
  EXPECT_TRUE(Heard("ShowGameOverDialog"));
}

TEST_F(RoundFixture, WhoeverLeavesTheGameInTheAdFindsHisResult) {
  KeepOnDisk();
  HeadlessGame::Start();
  Breaks ads;
  ads.isAllowed = ads.isLoaded = true;
  Ads::Register(&ads);
  GameGlobals::Round.ad = {};
  RoundEnd::SaveLostRound(GameGlobals::Round);
  RoundEnd::GameOver(GameGlobals::Round);
  ASSERT_TRUE(ads.closeAd);
  ManagerLocalData::SaveDataNow();
  KillAndStartAgain();
  Ads::Register(&ads);
  ads.closeAd = nullptr;
  ListenToScreen();
  RoundEnd::GameOver(GameGlobals::Round);
  engine::World::Frame(0.01);
  EXPECT_TRUE(Heard("ShowGameOverDialog"));
  EXPECT_FALSE(ads.closeAd);
}

TEST_F(RoundFixture, EachRoundIsCountedOnce) {
  HeadlessGame::Start();
  RoundsTold told;
  Reports::Register(&told);
  for (int round = 0; round < 3; ++round) {
    RoundEnd::OpenResult(GameGlobals::Round);
    HeadlessGame::StartRound();
  }
  EXPECT_EQ(told.rounds,
            "round_1st_over round_over round_start round_2nd_over round_over round_start "
            "round_3rd_over round_over round_start ");
}

// How many rows a day the player clears, days without a round included.
TEST_F(RoundFixture, PlayersAreTaggedByTheRowsTheyClear) {
  auto noon = [](int day) { engine::Clock::SetLocal(engine::DateTime(2026, 6, day, 12).UnixMillis()); };
  auto finishRound = [&](int rows) {
    RoundStatus status{.clearedRows = rows};
    phone.ClearLog();
    PlayerTags::ReportRound(status);
    for (const LocalHost::Told& told : phone.Log())
      if (told.arguments.size() > 1 && told.arguments[0] == "play_tag") return told.arguments[1];
    return std::string("nothing");
  };
  noon(1);
  HeadlessGame::Start();
  EXPECT_EQ(finishRound(250), "play_tag_mid");
  EXPECT_EQ(finishRound(260), "play_tag_super") << "510 rows on the first day";
  noon(2);
  EXPECT_EQ(finishRound(10), "play_tag_super") << "what counts are the days that are over";
  noon(5);
  EXPECT_EQ(finishRound(10), "play_tag_mid") << "510, 0, 0 and 10";
  noon(3);
  EXPECT_EQ(finishRound(10), "nothing") << "somebody has set the clock back";
}
