#include <thread>

#include "Eventually.h"
#include "app/FileUtils.h"
#include "app/TaskQueue.h"
#include "assets/Files.h"
#include "board/modes/MiniGame.h"
#include "board/round/RecordPlace.h"
#include "device/Http.h"
#include "engine/Server.h"
#include "host/LocalHost.h"
#include "state/FreshState.h"
#include "state/neighbours/Reports.h"
#include "strategy/record/RecordKeeper.h"
#include "strategy/record/RecordPlayer.h"

using namespace game;
using engine::Json;

namespace {

class RecordTest : public FreshState {
 protected:
  LocalHost phone;
  Server service;

  void SetUp() override {
    FreshState::SetUp();
    EndGuide();
    Host::Use(&phone);
    service.answers["/client/video/upload"] = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
    service.Start();
    phone.Set("Application.RecordService", service.Address(""));
    phone.Set("getDeviceId", "abc");
    Rules("[]");
    ManagerLocalData::SetInt("TOTAL_GAME_TIMES", 7);
  }
  void TearDown() override {
    FreshState::TearDown();
    Host::Use(nullptr);
  }
  void Rules(std::string_view rules) {
    phone.Set("Application.RecordStrategy", fmt::format(R"({{"record_switch":"on","strategy":{}}})", rules));
  }
  static void Settle() {
    while (TaskQueue::Instance().IsTasking()) std::this_thread::yield();
  }
  std::filesystem::path Round() const { return folder / "DefaultId/2026_06_24/Record_7"; }
  static Json FileOf(const std::filesystem::path& file) {
    return Json::Parse(engine::Files::ReadFile(file).value_or("null"));
  }
};

const Move push{2, 0, 5};

}  // namespace

TEST_F(RecordTest, EachStartOfTheAppAddsAFileToTheRound) {
  RecordKeeper& record = RecordKeeper::Instance();
  record.Init(nullptr, 0);
  record.AddBackRow({{2, BlockColor::Green, 3}});
  record.Slide(1, push);
  record.AddGold(1, BlockColor::Red);
  record.AddCut(2, true);  // no such slide
  record.Save(false);
  Settle();
  Json first = FileOf(Round() / "0");
  EXPECT_TRUE(first["originBlocks"].IsNull());
  EXPECT_EQ(first["nextBlocks"].Text(), "[[[2,2,3,0,0,0]]]");
  EXPECT_EQ(first["isNextCearBlocks"].Text(), "[false]");
  EXPECT_EQ(first["slidingDatas"].Text(),
            R"({"1":{"curStep":1,"slidingTime":0,"moveData":[2,0,5],"colors":[4],"secondColors":[],)"
            R"("block3to1_2s":[],"iceList":[],"unitScores":[],"secondChance":false}})");

  Board board;
  board.Put({1, BlockColor::Blue, 0});
  RecordPlace::BeginPart();
  record.Init(&board, 120);
  record.Save(false);
  Settle();
  EXPECT_EQ(FileOf(Round() / "1")["originBlocks"].Size(), 80u);
  EXPECT_EQ(FileOf(Round() / "1")["originScore"], Json(120));
  EXPECT_FALSE(FileOf(Round() / "0").IsNull());
}

TEST_F(RecordTest, SomeRoundsAreNotRecorded) {
  RecordKeeper& record = RecordKeeper::Instance();
  auto isRecorded = [&] {
    record.Init(nullptr, 0);
    record.Slide(1, push);
    record.Save(false);
    Settle();
    bool isThere = FileUtils::IsFileExist(Round() / "0");
    std::filesystem::remove_all(folder / "DefaultId");
    return isThere;
  };
  EXPECT_TRUE(isRecorded());
  ManagerLocalData::SetInt("cancel_record", 1);
  EXPECT_FALSE(isRecorded()) << "after the demonstration";
  ManagerLocalData::SetInt("cancel_record", 0);
  GameGlobals::IsReplaying = true;
  EXPECT_FALSE(isRecorded());
  GameGlobals::IsReplaying = false;
  {
    ToiletGame miniGame;
    ModeOfPlay::Enter(miniGame);
    EXPECT_FALSE(isRecorded()) << "a mini game";
  }
  phone.Set("Application.RecordStrategy", "{}");
  EXPECT_FALSE(isRecorded()) << "switched off from afar";
}

TEST_F(RecordTest, NoStoredValueLeadsOutOfThePlayersFolder) {
  struct : Reports {
    std::string id;
    std::string DeviceId() override { return id; }
  } reports;
  Reports::Register(&reports);
  for (std::string_view odd : {"", "..", "../../beach", "/tmp", "2026_06_99"}) {
    ManagerLocalData::SetStringData("CUR_GAME_DATE", odd);
    reports.id = odd == "2026_06_99" ? "" : odd;
    EXPECT_EQ(RecordKeeper::GetRelativePath(), "DefaultId/2026_06_24/Record_7") << odd;
  }
  Reports::Register(nullptr);
}

TEST_F(RecordTest, ARoundThatWasGivenUpLeavesNothingBehind) {
  RecordKeeper& record = RecordKeeper::Instance();
  record.Init(nullptr, 0);
  record.Save(false);
  Settle();
  ASSERT_TRUE(FileUtils::IsDirectoryExist(Round()));
  RecordPlace::BeginRound();
  record.Init(nullptr, 0);
  Settle();
  EXPECT_FALSE(FileUtils::IsDirectoryExist(Round()));
}

TEST_F(RecordTest, AFinishedRoundIsSentInOnceAndGoes) {
  Rules(R"([{"ratio":1,"strategy_id":"s2"}])");
  PlayerProfile::RaiseBestScore(1520);
  PlayerProfile::SetCurScore(980);
  RecordKeeper& record = RecordKeeper::Instance();
  record.Init(nullptr, 0);
  record.Save(true);
  record.Save(true);
  Settle();
  EXPECT_FALSE(FileUtils::IsDirectoryExist(Round()));
  std::filesystem::path archive = Round().string() + ".zip";
  EXPECT_TRUE(Eventually([&] { return !FileUtils::IsFileExist(archive); }));
  std::string form = service.Asked();
  size_t last = 0;
  for (const char* part :
       {"name=\"file_name\"\r\n\r\ns2_abc_2026_6_24_1520_980.zip", "name=\"cur_date\"\r\n\r\n2026/6/24",
        "name=\"app_name\"", "name=\"user_id\"\r\n\r\nabc",
        "name=\"file\"; filename=\"s2_abc_2026_6_24_1520_980.zip\"\r\nContent-Type: application/zip"}) {
    size_t found = form.find(part, last);
    EXPECT_NE(found, form.npos) << part << "\n" << form;
    last = found;
  }

  // After a restart the round is over once more.
  RecordPlace::BeginPart();
  record.Init(nullptr, 980);
  record.Save(true);
  Settle();
  EXPECT_FALSE(FileUtils::IsDirectoryExist(Round()));
  EXPECT_FALSE(FileUtils::IsFileExist(archive));
}

TEST_F(RecordTest, TheFirstRuleThatFitsSendsARoundIn) {
  struct Case {
    const char* conditions;
    bool fits;
  };
  RoundFacts round{.userId = "abc",
                   .countryCode = "DE",
                   .bestScore = 2000,
                   .currentScore = 1000,
                   .round = 10,
                   .day = 3,
                   .combo = 5,
                   .rewardVideoCount = 0};
  for (const Case& rule :
       std::vector<Case>{{"{}", true},
                         {R"({"specific_user":["x","abc"]})", true},
                         {R"({"specific_user":["x"]})", false},
                         {R"({"compaign_id":["x"]})", false},
                         {R"({"country":{"anyof":["FR"]}})", false},
                         {R"({"round":{"roundnumber":[10,20]}})", false},
                         {R"({"round":{"roundnumber":[9,11]}})", true},
                         {R"({"round":{"roundnumber":[10]}})", false},
                         {R"({"score":{"bestscore":[1000,2000]}})", true},
                         {R"({"score":{"currentscore":[1001,2000]}})", false},
                         {R"({"score":{"scoreratio":[0.5,1]}})", true},
                         {R"({"rewardvideo":{"rvnum":[-1,1]},"combo":{"combonumber":[4,6]}})", true}}) {
    phone.Set(
        "Application.RecordStrategy",
        fmt::format(R"({{"record_switch":"on","strategy":[{{"conditions":{},"ratio":1,"strategy_id":"first"}},
                              {{"ratio":1,"strategy_id":"second"}}]}})",
                    rule.conditions));
    UploadRules rules;
    rules.InitRecordConfigData();
    EXPECT_EQ(rules.ShouldUploadRecord(round), rule.fits ? "first" : "second") << rule.conditions;
  }
}

TEST_F(RecordTest, AReplayHandsOutWhatWasRecorded) {
  RecordBlocksData first, second;
  first.isNextCearBlocks = {true, false};
  first.nextClearBlocks = {{{1, BlockColor::Red, 0}}};
  first.nextBlocks = {{{2, BlockColor::Blue, 0}}};
  first.slidingDatas[1] = {.curStep = 1, .slidingTime = 900, .moveData = push, .colors = {BlockColor::Pink}};
  first.slidingDatas[2] = {.curStep = 2, .slidingTime = 3400, .block3to1_2s = {true, false}};
  first.slidingDatas[3] = {.curStep = 3, .slidingTime = 3000};
  second.originScore = 50;
  RecordPlayer& replay = RecordPlayer::Instance();
  replay.Play({first, second});

  EXPECT_FALSE(replay.FirstBoard());
  ASSERT_TRUE(replay.PeekFrontRow());
  auto [front, isFront] = replay.TakeRow();
  EXPECT_TRUE(isFront);
  EXPECT_EQ(front, first.nextClearBlocks[0]);
  EXPECT_FALSE(replay.PeekFrontRow());
  auto [back, isNextFront] = replay.TakeRow();
  EXPECT_FALSE(isNextFront);
  EXPECT_EQ(back, first.nextBlocks[0]);
  EXPECT_TRUE(replay.TakeRow().row.empty()) << "the record has ended";

  EXPECT_EQ(replay.PauseBefore(1), 1);
  EXPECT_EQ(replay.PauseBefore(2), 2.5f);
  EXPECT_EQ(replay.PauseBefore(3), 0);
  EXPECT_EQ(replay.MoveOf(1), push);
  EXPECT_EQ(replay.MoveOf(4), std::nullopt);

  EXPECT_EQ(replay.TakeGoldColor(1), BlockColor::Pink);
  EXPECT_EQ(replay.TakeGoldColor(1), BlockColor::None);
  EXPECT_TRUE(replay.TakeIsShortFirst(2));
  EXPECT_FALSE(replay.TakeIsShortFirst(2));
  EXPECT_EQ(replay.TakeGoldColor(1), BlockColor::Pink) << "a slide's choices begin anew with it";

  EXPECT_TRUE(replay.PlayNext());
  EXPECT_EQ(replay.FirstScore(), 50);
  EXPECT_FALSE(replay.PlayNext());
}

TEST_F(RecordTest, ARoundIsLoadedFromAnArchive) {
  RecordBlocksData part;
  for (int i = 0; i < 2; ++i) {
    part.originScore = i * 10;
    FileUtils::SaveAsync(part, std::to_string(i), folder / "round");
  }
  std::filesystem::create_directories(folder / "content");
  FileUtils::CompressFile(folder / "round", folder / "content/Record_3.zip");
  engine::Files::SetFolder(folder / "content");

  std::optional<bool> isLoaded;
  engine::Tasks tasks;
  tasks.Start([](std::optional<bool>& isLoaded) -> engine::Task<> {
    isLoaded = co_await RecordPlayer::Instance().LoadRecord();
  }(isLoaded));
  for (int frame = 0; frame < 5; ++frame) Frame();
  EXPECT_EQ(isLoaded, true);
  EXPECT_TRUE(RecordPlayer::Instance().PlayNext());
  EXPECT_EQ(RecordPlayer::Instance().FirstScore(), 10);
  engine::Files::Reset();
}
