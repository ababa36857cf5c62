/*
 * Checks the stored tables and the global settings that the rest of the game reads: damaged data,
 * starting values, the remote configuration, the giving back of assets, the measures of the board
 * and the search for the current screen. The tests don't build on each other. Several of them
 * change global state, which Start brings back to its beginning where a test needs that.
 */
#include "base/Log.h"
#include "state/AssetTools.h"
#include "state/FreshState.h"
#include "state/ModeOfPlay.h"
#include "state/neighbours/AssetBundles.h"

namespace game {

namespace {

using StoreTest = FreshState;

// A text that breaks off and a list where a record is expected give no table and one logged
// exception each. A key that was never written gives no table either, but silently. In LOGIN the
// unreadable dayRound costs neither the table nor its dayNum, and adds no line, so two lines
// remain.
TEST_F(StoreTest, ADamagedTableCostsOnlyItselfAndOneLine) {
  std::vector<std::string> lines;
  int listener = engine::Log::Listen([&](engine::LogKind kind, std::string_view line) {
    if (kind == engine::LogKind::Exception) lines.emplace_back(line);
  });
  ManagerLocalData::SetStringData("list", "[1,2");
  ManagerLocalData::SetStringData("GAME_STATUS", "[]");
  ManagerLocalData::SetStringData("LOGIN", R"({"dayNum":3,"dayRound":"many"})");
  EXPECT_FALSE(ManagerLocalData::GetTableData<std::vector<int>>("list"));
  EXPECT_FALSE(ManagerLocalData::GetTableData<RoundStatus>("GAME_STATUS"));
  EXPECT_FALSE(ManagerLocalData::GetTableData<std::vector<int>>("never written"));
  EXPECT_EQ(ManagerLocalData::GetTableData<LoginData>("LOGIN")->dayNum, 3);
  // The listener holds a reference to lines, so it must be gone before the test returns.
  engine::Log::Unlisten(listener);
  EXPECT_EQ(lines.size(), 2u);
}

// These are the values of an untouched round, and not all of them are 0. Numbers with a fraction
// keep it even when whole, as in -2.0, and the braces and commas in the samples pin down where a
// member stands.
TEST_F(StoreTest, ARoundsStatisticsKeepTheirStoredForm) {
  std::string text = engine::ToJson(RoundStatus{}).Text();
  for (std::string_view member :
       {R"({"SlideNumber":0,)", R"("CurrentLevel":1,)", R"("videoReward":"null",)",
        R"("SplitGoldBlockRatio":-2.0,)", R"("RoundEmergentTime":-1,)", R"("CurTargetBestScoreType":4,)",
        R"("CurAchieveBestScoreType":-1,)",
        R"("ComboBySlide":{"Count":0,"ContinuousCount":0,"Max":0,"Sum":0,"Times":0},)",
        R"("HaveBeatBestScoreTypes":[false,false,false,false,false,false,false,false,false,false],)"})
    EXPECT_NE(text.find(member), std::string::npos) << member;
}

// The runs are 1, 3 and 2 slides long. A streak begins with the second slide in a row, so there
// are 2 streaks, prolonged by 2 + 1 = 3 slides; the longest has 2 of these and the average is 3 /
// 2.
TEST_F(StoreTest, StreaksOfSlides) {
  SlideStreaks streaks;
  for (char slide : std::string_view("x.xxx..xx")) streaks.AddSlide(slide == 'x');
  EXPECT_EQ(streaks.count, 2);
  EXPECT_EQ(streaks.prolonging, 3);
  EXPECT_EQ(streaks.longest, 2);
  EXPECT_FLOAT_EQ(streaks.Average(), 1.5f);
}

// A value that can't be read, like "two" for a number, leaves mostStones at 2, and the members
// after it are still taken. A list replaces the old one as a whole. Members that aren't named keep
// their values, until Start undoes everything.
TEST_F(StoreTest, TheRemoteConfigurationChangesWhatItNames) {
  GameGlobals::ReadGameConfig(
      R"({"specialGoldSwitch":true,"stoneMaxCount":"two","specialGoldClearTime":1,"gameModeUnlockOrder":["dc"]})");
  EXPECT_TRUE(GameGlobals::Specials.hasGold);
  EXPECT_EQ(GameGlobals::Specials.mostStones, 2);
  EXPECT_EQ(GameGlobals::SpecialGoldClearTime, 1);
  EXPECT_EQ(GameGlobals::GameModeUnlockOrder, std::vector<std::string>{"dc"});
  EXPECT_EQ(GameGlobals::LevelTextPrefix, "Lv. ");
  // This one switch changes both prefixes, the one for the level and the one for reaching the
  // next.
  GameGlobals::ReadGameConfig(R"({"levelToStageSwitch":true})");
  EXPECT_EQ(GameGlobals::LevelTextPrefix + GameGlobals::LevelUpTextPrefix, "Stage STAGE ");
  Start("2026-06-24 09:00:00");
  EXPECT_FALSE(GameGlobals::Specials.hasGold);
  EXPECT_EQ(GameGlobals::GameModeUnlockOrder.size(), 2u);
}

TEST_F(StoreTest, AssetsAreGivenBackWhenTheirSwitchIsOn) {
  struct Bundles final : AssetBundles {
    std::vector<std::string> given;
    void Unload(std::string_view asset) override { given.emplace_back(asset); }
    void UnloadScene(std::string_view name, bool) override { given.emplace_back(name); }
    void UnloadWith(engine::Object&, std::string_view asset) override { given.emplace_back(asset); }
    void ReleaseInstalled(std::string_view) override {}
    void ForgetUnused() override { given.emplace_back("unused"); }
  } bundles;
  AssetBundles::Register(&bundles);
  engine::Object& gift = engine::Object::Make("gift");
  // Runs the same calls twice, once with the switches off and once with them on, and empties the
  // list in between. With them on, the asset released with 1 and the one without an owner are
  // still held back, and 21 calls of ForgetUnused lead to a single one on the bundles.
  auto giveBack = [&] {
    AssetTools::Release("shell");
    AssetTools::Release("");
    AssetTools::ReleaseScene("LaserScene", true);
    AssetTools::ReleaseWith(&gift, "ribbon");
    AssetTools::ReleaseWith(&gift, "kept", 1);
    AssetTools::ReleaseWith(nullptr, "nobody's");
    for (int i = 0; i < 20; ++i) {
      AssetTools::ForgetUnused();
      AssetTools::ReleaseInstalled("dialog");
    }
    AssetTools::ForgetUnused();
    return std::exchange(bundles.given, {});
  };
  EXPECT_TRUE(giveBack().empty());
  AssetTools::Switch(true, true);
  EXPECT_EQ(giveBack(), (std::vector<std::string>{"shell", "LaserScene", "ribbon", "unused"}));
}

// A height of 0 takes over the width. The origin lies 4 cells to the left of the middle and 5
// below it: -4 * 116 = -464 and -5 * 116 = -580. With cells of 120 by 100 the vertical origin
// follows the height, -5 * 100 = -500.
TEST_F(StoreTest, TheBoardIsLaidOutAroundItsMiddle) {
  GameGlobals::SetCellSize(116, 0);
  EXPECT_EQ(GameGlobals::CellHeight, 116);
  EXPECT_EQ(GameGlobals::BoardOriginX, -464);
  EXPECT_EQ(GameGlobals::BoardOriginY, -580);
  GameGlobals::SetCellSize(120, 100);
  EXPECT_EQ(GameGlobals::BoardOriginY, -500);
  EXPECT_FLOAT_EQ(GameGlobals::CellScaleY, 100 / 120.0f);
}

struct Screen : engine::Component {};

TEST_F(StoreTest, EachModeFindsItsOwnScreen) {
  auto& classic = engine::Object::Make("GamePlayDialog").Add<Screen>();
  auto& laser = engine::Object::Make("LaserGamePlayDialog").Add<Screen>();
  {
    struct : ModeOfPlay {
      std::string_view ScreenName() const override { return "LaserGamePlayDialog"; }
    } withLaser;
    ModeOfPlay::Enter(withLaser);
    GameGlobals::FindPlayDialog();
    EXPECT_EQ(GameGlobals::PlayDialog<Screen>(), &laser);
  }
  // The mode ends with the block in which withLaser lives, without a call to leave it. The new
  // search therefore finds the classic screen.
  GameGlobals::FindPlayDialog();
  EXPECT_EQ(GameGlobals::PlayDialog<Screen>(), &classic);

  // A destroyed screen must come back as null without another search, as callers would otherwise
  // hold a pointer to nothing.
  classic.Owner().Destroy();
  EXPECT_EQ(GameGlobals::PlayDialog<Screen>(), nullptr);
}

}  // namespace

}  // namespace game
