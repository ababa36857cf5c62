#include <sqlite3.h>

#include <future>

#include "FreshAdEvents.h"

using namespace adevents;
using engine::Clock;
using engine::World;

namespace {

struct TestPhone final : Phone {
  Facts Tell() override { return {.appBundle = "tide", .appVersionCode = 7}; }
  Id AdvertisingId() override { return {.error = IdError::NotReady}; }
  void AskAdvertisingId(std::function<void(const Id&)> answered) override { answered({.value = "gaid-1"}); }
  Id CustomerId() override { return {.value = "kip", .kind = "UUID"}; }
};

struct TestAds final : AdService {
  std::map<AdFormat, Handlers> handlers;
  void Listen(AdFormat format, Handlers told) override { handlers[format] = std::move(told); }
};

struct AdUpload : FreshAdEvents {
  AdEvents& Events() { return AdEvents::Instance(); }
  GEvent Next() {
    auto events = Sent(1);
    EXPECT_EQ(events.size(), 1u);
    return events.empty() ? GEvent() : events.front();
  }
};

const AdInfo video{.adUnit = "unit",
                   .network = "Unity Ads",
                   .networkPlacement = "there",
                   .placement = "second_chance",
                   .revenue = 0.25,
                   .requestId = "r1",
                   .waterfall = {{.network = "Pangle",
                                  .state = NetworkResponse::State::Failed,
                                  .errorCode = 204,
                                  .errorMessage = "none"},
                                 {.network = "Unity Ads",
                                  .credentials = {{"game_id", "g7"}, {"placement_id", "p7"}},
                                  .state = NetworkResponse::State::Loaded},
                                 {.network = "Meta"}}};

}  // namespace

TEST_F(AdUpload, TellsTheWholeLifeOfAnAd) {
  AdEvents::Start start = Here();
  start.phone = std::make_shared<TestPhone>();
  Events().settings.adId.Set([](const AdInfo& ad) { return ad.requestId; });
  Events().LogAdChance(AdChance::ExtraStep, "second_chance", "", AdFormat::RewardedVideo);
  Events().Init(start);
  Events().Init({});  // the first start counts
  World::Pass(2.1);
  GEvent device = Next();
  EXPECT_EQ(device.eventName + device.appBundle + device.gaid + device.customerUserId,
            "device_eventtidegaid-1kip");
  EXPECT_EQ(device.appVersionCode, 7);

  int64_t now = Clock::UtcMillis();
  FormatListener& ads = Events().rewarded;
  ads.ReportAdDisplayed("unit", video, now + 1000);  // overtakes the load
  ads.ReportAdLoaded("unit", video, now);
  GEvent loaded = Next();
  EXPECT_EQ(loaded.eventType, 0u);
  EXPECT_EQ(loaded.eventTime, static_cast<uint64_t>(now));
  ASSERT_EQ(loaded.Meta().requestList.size(), 3u);
  EXPECT_EQ(loaded.Meta().requestList[0].loadResult, "NoFill#none");
  EXPECT_EQ(loaded.Meta().requestList[1].id, "p7");
  EXPECT_EQ(loaded.Meta().requestList[1].ecpm, 250);
  EXPECT_EQ(loaded.Meta().requestList[1].extra.Get("unity_game_id"), "g7");
  EXPECT_EQ(loaded.Meta().requestList[2].loadResult, "unload");
  EXPECT_EQ(loaded.Meta().extra.Get("IsDbData"), "false");

  World::Pass(1.1);
  GEvent shown = Next();
  EXPECT_EQ(shown.eventName, "ad_impression");
  EXPECT_EQ(shown.requestId, loaded.requestId);
  EXPECT_EQ(shown.Meta().adChanceName, "rwd_extrastep");
  EXPECT_EQ(shown.Meta().startTime, now);

  ads.ReportAdClicked("unit", video, now + 1500);
  EXPECT_EQ(Next().Meta().duration, 500);
  Events().ActivityStopped();
  EXPECT_GT(Next().Meta().value, 3);  // the session's seconds
  World::Pass(5);
  Events().ActivityStarted();
  int64_t back = Clock::UtcMillis();
  World::Pass(0.6);
  GEvent returned = Next();
  EXPECT_EQ(returned.eventName, "ad_return");
  EXPECT_EQ(returned.Meta().duration, back - (now + 1500));
  ads.ReportAdRewarded("unit", video, now + 9000);
  GEvent rewarded = Next();
  EXPECT_EQ(rewarded.Meta().duration, 8000);
  EXPECT_EQ(rewarded.Meta().adFinish, 1);

  ads.ReportAdClose("unit", video, 0);
  World::Pass(1.1);
  ads.ReportAdDisplayed("unit", video, 0);
  EXPECT_TRUE(Sent(0).empty());  // waits for a load
  World::Pass(3.1);
  GEvent unknown = Next();
  EXPECT_EQ(unknown.requestId, "");
  EXPECT_EQ(unknown.Meta().startTime, 0);
}

TEST_F(AdUpload, WhatNoNetworkTellsIsNoFigure) {
  Events().Init(Here());
  AdInfo ad = video;
  ad.revenue = -1;  // nobody knows
  Events().rewarded.ReportAdLoaded("unit", ad, 0);
  EXPECT_EQ(Next().Meta().ecpm, 0);
  Events().rewarded.ReportAdClicked("unit", ad, 0);  // was it ever on the screen?
  EXPECT_EQ(Next().Meta().duration, -1);
}

TEST_F(AdUpload, WhatTheServerRefusesWaitsForTheNextStartOfTheDay) {
  Answer("204 No Content");  // only 200 will do
  Events().Init(Here());
  World::Pass(2.1);
  EXPECT_EQ(Next().eventName, "device_event");
  auto isSentAgain = [&] { return server.AllAsked().size() > seen; };
  EXPECT_GT(Until(isSentAgain), 4.8);
  Sent(1);
  EXPECT_GT(Until(isSentAgain), 9.8);
  Sent(1);
  EXPECT_GT(Until([&] { return Stored() == 1; }), 14.8);
  EXPECT_TRUE(Sent(0).empty());

  Answer("200 OK");
  Restart(24);
  Events().Init(Here());
  World::Pass(39);
  EXPECT_EQ(Next().Meta().extra.Get("IsDbData"), "false");  // describes the phone again
  World::Pass(1.1);
  GEvent late = Next();
  EXPECT_EQ(late.eventName, "device_event");
  EXPECT_EQ(late.Meta().extra.Get("IsDbData"), "true");
  Until([&] { return Stored() == 0; });
}

TEST_F(AdUpload, WhatWasRefusedOnceIsKeptWhenTheGameEnds) {
  Answer("503 Service Unavailable");
  Events().Init(Here());
  World::Pass(2.1);
  EXPECT_EQ(Next().eventName, "device_event");
  EXPECT_EQ(Stored(), 0u);
  Restart(24);
  EXPECT_EQ(Stored(), 1u);
}

TEST_F(AdUpload, StoredEventsGoOutAFewAtATimeAndOnlyOnTheirDay) {
  auto keep = [&](const char* day, int count) {
    EventLog log;
    EventStore store(log);
    store.Open(folder / "adeventinfos.db", day);
    for (int i = 1; i <= count; ++i) EXPECT_GT(store.Insert(Serialize({.eventName = std::to_string(i)})), 0);
  };
  keep("2026-06-23", 3);
  keep("2026-06-24", 7);
  Events().Init(Here());
  World::Pass(39);
  Sent(1);
  World::Pass(1.1);
  EXPECT_EQ(Sent(5).size(), 5u);
  World::Pass(5.1);
  EXPECT_EQ(Sent(2).size(), 2u);
  World::Pass(20);
  EXPECT_TRUE(Sent(0).empty());
  Until([&] { return Stored() == 0; });
  EXPECT_EQ(Stored("2026-06-23"), 0u);
}

TEST_F(AdUpload, AStoreWithOtherColumnsIsTakenOver) {
  sqlite3* old = nullptr;
  sqlite3_open((folder / "old.db").c_str(), &old);
  sqlite3_exec(old, "CREATE TABLE EventInfoTable(Note TEXT, EventId INTEGER PRIMARY KEY, eventday TEXT)",
               nullptr, nullptr, nullptr);
  sqlite3_close(old);
  EventLog log;
  EventStore store(log);
  EXPECT_EQ(store.Insert("lost"), -1);  // not open yet
  store.Open(folder / "old.db", "today");
  EXPECT_EQ(store.Insert(std::string("a\0b", 3)), 1);
  EXPECT_EQ(store.Insert("c"), 2);
  auto rows = store.ReadCurrentDayEvent(10);
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_EQ(rows[0].data, "c");
  EXPECT_EQ(rows[1].data, std::string("a\0b", 3));
  store.Open(folder / "old.db", "tomorrow");
  EXPECT_EQ(store.ReadCurrentDayEvent(10).size(), 0u);
  EXPECT_EQ(store.ReadAll().size(), 2u);
}

TEST_F(AdUpload, WithoutAServerNothingIsSentOrKept) {
  Events().Init({});
  for (int i = 0; i < 200; ++i) Events().LogSlotEvent(i, 1);
  World::Pass(60);
  EXPECT_TRUE(Sent(0).empty());
  EXPECT_EQ(Stored(), 0u);
}

TEST_F(AdUpload, ABannerThatTheServiceAnnouncesIsShownAtOnce) {
  auto service = std::make_shared<TestAds>();
  AdEvents::Start start = Here();
  start.ads = service;
  Events().Init(start);
  EXPECT_EQ(service->handlers.size(), 4u);
  service->handlers[AdFormat::Banner].loaded("unit", video);
  auto events = Sent(2);
  ASSERT_EQ(events.size(), 2u);
  EXPECT_EQ(events[0].eventTime, events[1].eventTime);
  EXPECT_EQ(events[0].requestId, events[1].requestId);
  EXPECT_EQ(*events[0].eventType + *events[1].eventType, 2u);
  service->handlers[AdFormat::Interstitial].loadFailed("unit", {.waterfall = video.waterfall});
  GEvent failed = Next();
  EXPECT_EQ(failed.Meta().ecpm, -1);
  EXPECT_EQ(failed.requestId.size(), 32u);
  EXPECT_EQ(failed.Meta().requestList[1].ecpm, 0);
}

TEST_F(AdUpload, GoesOnWhileTheGameShowsNoFrames) {
  engine::Worker::UseThreads(true);
  Restart(24);
  Events().Init(Here());
  Events().ActivityStopped();
  for (int i = 0; i < 3000 && server.AllAsked().empty(); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_EQ(server.AllAsked().size(), 1u);
}

TEST(AdLooper, DoesWhatIsDueFirst) {
  Looper looper("Test");
  std::promise<std::string> done;
  std::string order;
  int poster = 0;
  looper.Post([&] { done.set_value(order); }, 60);
  looper.Post([&] { order += "never"; }, 20, &poster);
  looper.Post([&] { order += "c"; }, 30);
  looper.Post([&] { order += "a"; }, -5);
  looper.Post([&]() { throw std::runtime_error("torn net"); });
  looper.Post([&] { order += "b"; });
  looper.RemoveMessages(&poster);
  EXPECT_EQ(done.get_future().get(), "abc");
}
