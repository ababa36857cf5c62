#include <algorithm>
#include <fstream>

#include "board/round/RoundEnd.h"
#include "board/round/SecondChanceController.h"
#include "host/neighbours/Screens.h"
#include "host/topics/RemoteRecord.h"
#include "menus/FreshMenus.h"
#include "menus/result/GameOverNoticeItem.h"
#include "modes/minigames/MiniGameHub.h"
#include "services/dialogs/DialogController.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/AssetBundles.h"
#include "state/neighbours/Reports.h"
#include "state/player/MiniGameProgress.h"
#include "state/scores/RoundScore.h"

namespace game {

using namespace engine;

namespace {

using Commands = std::vector<std::string>;

struct Result : FreshMenus {
  void End(int score) {
    PlayerProfile::SetCurScore(score);
    RoundEnd::FinishRound(GameGlobals::Round);
    DialogController::Open("GameOverDialog");
  }
};

struct SecondChance : FreshMenus, Ads, Reports {
  bool hasVideo = true;
  std::function<void()> rewarded, failed;
  std::vector<int> refused;  // as each offer reports it

  void SetUp() override {
    FreshMenus::SetUp();
    Ads::Register(this);
    Reports::Register(this);
    SecondChanceController::Instance().Init();
  }
  bool IsVideoReady() override { return hasVideo; }
  void PlayVideo(VideoReward, std::function<void()> good, std::function<void()> bad) override {
    rewarded = std::move(good);
    failed = std::move(bad);
  }
  void AdEvent(std::string_view name, const Json& values) override {
    if (name == "Reward_Video_Entrance") refused.push_back(static_cast<int>(values["NotClick"].AsInt()));
  }
  void Offer() {
    DialogController::Open("SecondChanceDialog", "",
                           Answer([] { CommandQueue::Send<GameCommand>("GameSecondChanceEnd"); }));
    Pass(0.3);
  }
};

}  // namespace

TEST_F(Result, IsRecordedOnceAndLeadsIntoOneNewRound) {
  PlayerProfile::RaiseBestScore(5000);
  End(1200);
  EXPECT_EQ(PlayerProfile::TotalRound(), 1);
  EXPECT_FALSE(IsSeen("btnAgain")) << "the score comes first";
  Pass(0.75);
  EXPECT_NE(Reads("score"), "1200");
  Pass(3);
  EXPECT_EQ(Reads("score"), "1200");
  EXPECT_FALSE(IsSeen("groupNewBest"));

  Tap("btnAgain");
  Tap("btnAgain");  // they are quick
  Pass(0.5);
  EXPECT_EQ(commands, Commands{"GameOverRestartStart"});
  EXPECT_FALSE(ManagerDialog::Find("GameOverDialog"));
  EXPECT_EQ(PlayerProfile::BestScore(), 5000);
}

TEST_F(Result, LookingAtItChangesNothing) {
  PlayerProfile::SetCurScore(1200);
  ManagerLocalData::SetStringData("BLOCKS_DATA", "a saved round");
  auto stored = [] {
    ManagerLocalData::SaveDataNow();
    std::ifstream file(Preferences::Folder() / "preferences.json");
    return std::string(std::istreambuf_iterator<char>(file), {});
  };
  MiniGameHub::Instance().ConfigChanged();  // what the game notes when it starts
  MiniGameHub::Instance().Types();
  DailyProgress::Instance().State();
  std::string before = stored();
  ASSERT_NE(before.find("a saved round"), std::string::npos);
  DialogController::Open("GameOverDialog");
  Pass(4);
  EXPECT_EQ(Reads("score"), "1200");
  EXPECT_EQ(stored(), before);
}

TEST_F(Result, WhileItIsReadTheNextJourneyArrives) {
  struct Shelf : AssetBundles {
    Groups awaited, ahead;
    bool HasGroup(std::string_view) override { return false; }
    void Fetch(const Groups& groups, std::function<void(BundleResult)>) override { awaited = groups; }
    void FetchAhead(const Groups& groups, std::function<void(BundleResult)>) override {
      ahead.insert(ahead.end(), groups.begin(), groups.end());
    }
  } shelf;
  AssetBundles::Register(&shelf);
  phone.Set("topic-8lk9ijstx/events_switch", "true");
  phone.Set("topic-8lk9ijstx/events_unlock_condition",
            R"({"unlock_condition": {"main_game_round_count": 1, "main_game_bestscore": 50}})");
  AnyRemoteRecord::DropAll();
  for (int round = 1; round <= 2; ++round) {
    End(100);
    DialogController::Close("GameOverDialog");
    EXPECT_EQ(std::ranges::count(shelf.ahead, "journey_1"), round) << "until it is here";
  }
  EXPECT_TRUE(shelf.awaited.empty()) << "nobody is told of a missing connection";
  AssetBundles::Register(nullptr);
}

TEST_F(Result, LeadsToTheDailyChallengeWhereTheSettingsWantIt) {
  OpenDailyChallenge();
  End(100);
  Pass(3);
  EXPECT_FALSE(IsSeen("DailyButton"));
  DialogController::Close("GameOverDialog");
  phone.Set("jrypr-1anc2nuzr/shortcut_icons_strategy", R"({"result_page_shortcut_show_switch": "on"})");
  AnyRemoteRecord::DropAll();
  End(100);
  Pass(3);
  ASSERT_TRUE(IsSeen("DailyButton"));
  EXPECT_TRUE(IsSeen("DailyButton/alert"));
  DailyProgress::Instance().Calendar().Solve(DateTime::Today());  // else the level would begin
  Tap("DailyButton");
  EXPECT_TRUE(DailyProgress::Instance().IsCalendarShown());
  DialogController::Close("GameOverDialog");

  phone.Set("topic-8i8anz65e/switch", R"({"function_switch": "on"})");
  AnyRemoteRecord::DropAll();
  for (MiniGameStatus status : {MiniGameStatus::Unlocked, MiniGameStatus::Played}) {
    MiniGameUnlocks::SetStatus(MiniGameType::Toilet, status);
    End(100);
    Pass(3);
    EXPECT_EQ(IsSeen("DailyButton"), status == MiniGameStatus::Played) << "a new mini game comes first";
    DialogController::Close("GameOverDialog");
  }
}

TEST_F(Result, TellsOfTheNextMiniGameAndLeadsToTheList) {
  phone.Set("jrypr-1anc2nuzr/shortcut_icons_strategy", R"({"result_page_shortcut_show_switch": "on"})");
  phone.Set("topic-8i8anz65e/switch", R"({"function_switch": "on"})");
  phone.Set("topic-8i8anz65e/chapter_notice_unlock",
            R"({"unit_type": "score", "notice_num": [50, 400, 500], "unlock_num": [300, 600, 900]})");
  AnyRemoteRecord::DropAll();
  MiniGameHub::Instance().ConfigChanged();
  auto told = [this](std::string_view event) {
    for (const std::string& line : diary.lines)
      if (line.starts_with(event)) return Json::Parse(line.substr(event.size()));
    return Json();
  };
  End(100);
  Pass(4);
  Json notice = told("minigames_notice_show ");
  EXPECT_EQ(notice["chapter_order"], Json(0));
  EXPECT_EQ(notice["chapter_notice_score"], Json(50));
  EXPECT_EQ(notice["chapter_unlock_score"], Json(300));
  EXPECT_EQ(notice["icon_status"], Json("not_unlock"));
  EXPECT_EQ(notice["page_type"], Json("normal_result"));
  DialogController::Close("GameOverDialog");

  MiniGameUnlocks::SetStatus(MiniGameType::Toilet, MiniGameStatus::Played);
  for (int times : {1, 2}) {
    diary.lines.clear();
    End(100);
    Pass(4);
    Tap("MiniGameButton");
    Json tap = told("minigames_icon_click ");
    EXPECT_EQ(tap["icon_status"], Json("reach_unlock"));
    EXPECT_EQ(tap["total_click_times"], Json(times));
    EXPECT_EQ(tap["daily_click_times"], Json(times));
    DialogController::Close("GameOverDialog");
  }
}

// Where no button leads to the mini games, the notice says all that there is to say.
TEST_F(Result, TheNoticeHasWordsForWhatOpensTheGameAndForWhatStandsBesideIt) {
  struct Case {
    const char* unit;
    bool hasGame;
    const char *alone, *besideButton;
  };
  for (Case c : {Case{"score", false, "130005", "130009"},
                 {"score", true, "130006", "130010"},
                 {"total_lines", false, "130007", "130011"},
                 {"total_lines", true, "130008", "130012"},
                 {"cyclic_lines", false, "130074", "130076"},
                 {"cyclic_lines", true, "130075", "130077"}}) {
    SCOPED_TRACE(c.alone);
    phone.Set("topic-8i8anz65e/switch", R"({"function_switch": "on"})");
    phone.Set("topic-8i8anz65e/chapter_notice_unlock",
              fmt::format(R"({{"unit_type": "{}", "notice_num": [5, 5, 5], "unlock_num": [300, 600, 900]}})",
                          c.unit));
    MiniGameUnlocks::SetStatus(MiniGameType::Toilet,
                               c.hasGame ? MiniGameStatus::Played : MiniGameStatus::Locked);
    for (bool hasButton : {false, true}) {
      phone.Set("jrypr-1anc2nuzr/shortcut_icons_strategy",
                fmt::format(R"({{"result_page_shortcut_show_switch": "{}"}})", hasButton ? "on" : "off"));
      AnyRemoteRecord::DropAll();
      MiniGameHub::Instance().ConfigChanged();
      MiniGameProgress::AddClearedRows(10);
      End(100);
      Pass(4);
      EXPECT_EQ(Find("notice").Get<Label>()->words, hasButton ? c.besideButton : c.alone);
      DialogController::Close("GameOverDialog");
    }
  }
}

TEST_F(Result, AListCanTellHowFarEachMiniGameIs) {
  GameOverNoticeItem& item = *Make(R"(
      <object>
        <GameOverNoticeItem text="text" count="count" picture="picture" bar="bar" arrow="arrow"/>
        <label name="text"/><image name="picture"/><object name="arrow" at="0 -40"/>
        <object name="track" hidden="yes"><image name="bar"/><label name="count"/></object>
      </object>)")
                                  .Get<GameOverNoticeItem>();
  item.SayMissing(30);
  item.ShowGame(MiniGameType::Toilet);
  item.ShowProgress(5, 0);
  EXPECT_FALSE(IsSeen("track")) << "there is no way to go";
  item.ShowProgress(30, 120);
  item.PointAt(231);
  EXPECT_EQ(item.text->words, "130009");
  EXPECT_EQ(item.picture->sprite->name, "minigame/emblem-wc");
  EXPECT_EQ(Reads("count"), "30/120");
  EXPECT_EQ(item.bar->share, 0.25f);
  EXPECT_EQ(item.arrow->Position(), (Vec2{231, -40}));
}

TEST_F(Result, WhoIsInAHurryTapsTheCountAway) {
  End(1200);
  Pass(0.6);
  EXPECT_FALSE(IsSeen("btnAgain"));
  Tap("water");
  EXPECT_EQ(Reads("score"), "1200");
  EXPECT_TRUE(IsSeen("btnAgain"));
  Pass(3);
  EXPECT_EQ(Reads("score"), "1200");
}

TEST_F(Result, WithoutAPointTheWayOnIsOpenAtOnce) {
  End(0);
  Pass(0.4);
  EXPECT_TRUE(IsSeen("btnAgain"));
}

// The round had no time to notice it.
TEST_F(Result, ABestThatTheLastSlideHasBeatenCounts) {
  phone.Set("topic-8oxtzugdc/switch", "true");
  rules.bestScores.isOn = true;
  RoundScore& scores = RoundScore::Instance();
  SetTime("2026-05-04 08:00:00");
  for (int score : {5000, 1000}) {
    PlayerProfile::SetCurScore(score);
    scores.CountRound();
    SetTime("2026-06-24 08:00:00");
  }
  End(1200);
  Pass(4);
  EXPECT_EQ(Find("bestScoreTitle").Get<Label>()->words, "110029") << "of the month, not of the year";
}

TEST_F(Result, ANewBestIsCrowned) {
  phone.Set("topic-8oxtzugdc/switch", "true");
  rules.bestScores.isOn = true;
  struct Case {
    int score;
    const char *shown, *sparks;
    float fontSize;
  };
  for (Case c : {Case{9'999, "9,999", "xing_3", 220},
                 {10'000, "10,000", "xing_5", 220},
                 {100'000, "100,000", "xing_5", 200},
                 {1'000'000, "1,000,000", "xing_5", 170}}) {
    End(c.score);
    Pass(4);
    EXPECT_EQ(Reads("score"), c.shown);
    EXPECT_EQ(Find("score").Get<Label>()->fontSize, c.fontSize);
    EXPECT_TRUE(IsSeen(c.sparks)) << c.score;
    EXPECT_TRUE(IsSeen("man"));
    EXPECT_EQ(Find("bestScoreTitle").Get<Label>()->words, "110031");
    EXPECT_EQ(PlayerProfile::BestScore(), c.score);
  }
}

// The same round has opened a mini game, whose page would cover the crown.
TEST_F(Result, ANewBestHasItsMomentBeforeTheNews) {
  struct : Screens {
    int opened = 0;
    void Open(std::string_view page, std::string_view) override { opened += page == "MiniGameCenter"; }
  } games;
  Screens::Register(&games);
  phone.Set("topic-8i8anz65e/switch", R"({"function_switch": "on"})");
  AnyRemoteRecord::DropAll();
  MiniGameUnlocks::SetStatus(MiniGameType::Toilet, MiniGameStatus::Unlocked);
  phone.Set("topic-8oxtzugdc/switch", "true");
  rules.bestScores.isOn = true;
  auto showBest = [&](int score) {
    games.opened = 0;
    End(score);
    while (!IsSeen("btnAgain")) Pass(0.05);
  };
  showBest(1000);
  Pass(2.4);
  EXPECT_EQ(games.opened, 0);
  Pass(0.3);
  EXPECT_EQ(games.opened, 1);

  showBest(2000);
  Tap("water");
  Pass(0.1);
  EXPECT_EQ(games.opened, 1) << "he has seen enough";

  showBest(3000);
  Tap("btnAgain");
  Pass(4);
  EXPECT_EQ(games.opened, 0) << "he plays";
  End(100);
  Pass(6);
  EXPECT_EQ(games.opened, 1) << "it has waited for him";
  Screens::Register(nullptr);
}

TEST_F(SecondChance, TheTimeRunsOutAndTheRoundIsLost) {
  Offer();
  std::string seen = Reads("number");
  for (int second = 0; second < 5; ++second) {
    Pass(1);
    seen += Reads("number");
  }
  EXPECT_EQ(seen, "543210");
  EXPECT_TRUE(commands.empty());
  Pass(1);
  EXPECT_EQ(commands, Commands{"GameSecondChanceEnd"});
  EXPECT_FALSE(IsSeen("SecondChanceDialog(Clone)"));
}

TEST_F(SecondChance, WithoutAutoCloseItWaitsForAnAnswer) {
  phone.Set("topic-8rpjlaor7/popup_strategy", R"({"count_down_time": 2, "count_down_auto_close": false})");
  secondChance.Refresh();
  SecondChanceController::Instance().Init();
  Offer();
  Pass(10);
  EXPECT_EQ(Reads("number"), "0");
  EXPECT_TRUE(commands.empty());
}

TEST_F(SecondChance, EveryWayOutIsToldOnce) {
  auto close = [] { Tap("btnClose"); };
  auto watch = [this](bool isRewarded) {
    Tap("btnPlayOn");
    Tap("btnPlayOn");
    Pass(20);  // a long video: the countdown has stopped
    EXPECT_TRUE(commands.empty());
    isRewarded ? rewarded() : failed();
  };
  std::function<void()> ways[] = {close,
                                  close,
                                  [&] { watch(true); },
                                  [&] { watch(false); },
                                  [&] {
                                    hasVideo = false;
                                    Tap("btnPlayOn");
                                  },
                                  [] { Find("SecondChanceDialog(Clone)").Destroy(); }};
  for (auto& way : ways) {
    Offer();
    way();
    Pass(0.5);
    EXPECT_EQ(commands, Commands{"GameSecondChanceEnd"});
    EXPECT_FALSE(IsSeen("SecondChanceDialog(Clone)"));
    commands.clear();
  }
  EXPECT_EQ(refused, (std::vector{0, 1, 2, 0, 0, 0})) << "offers refused in a row";
}

}  // namespace game
