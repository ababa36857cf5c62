#include <tuple>

#include "assets/Files.h"
#include "host/AdVisit.h"
#include "host/ApplicationLifeCycleManager.h"
#include "host/DeferredRuleEvents.h"
#include "host/FreshHost.h"
#include "host/NativeCall.h"
#include "host/PhoneReports.h"
#include "host/PlatformBridge.h"
#include "host/ShortcutsManager.h"
#include "host/VantorRemoteController.h"
#include "host/neighbours/Screens.h"
#include "host/topics/RemoteRecord.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"

using namespace game;
using engine::Json;
using engine::Preferences;
using engine::World;

namespace {

// What the phone makes the rooms above do.
struct Above : Ads, PhoneReports, MiniGames, Screens {
  Lines calls;
  void ShowWarmStartAd() override { calls.push_back("warm start ad"); }
  void StartTrackers() override { calls.push_back("trackers"); }
  void LimitDataUse(bool isLimited) override { calls.push_back(isLimited ? "limited" : "unlimited"); }
  using Screens::Open;
  void Open() override { calls.push_back("mini games"); }
  void ShowChatPanel(std::string_view entrance) override { calls.push_back(std::string(entrance)); }
  void ShowGDPRDialog() override { calls.push_back("consent?"); }
  Lines Take() { return std::exchange(calls, {}); }
};

struct Phone : FreshHost {
  Above above;
  void Begin(std::string_view settings = "{}") {
    Restart(settings);
    Ads::Register(&above);
    Reports::Register(&above);
    MiniGames::Register(&above);
    Screens::Register(&above);
    PlayerProfile::Load();
    Told();
  }
  template <class T>
  static T& Add() {
    return engine::Object::Make("Services").Add<T>();
  }
  void Say(std::string_view message, std::string_view text = "") {
    HostMessages::Send("PlatformBridge", message, text);
    Frame();
  }
};

struct Reminders {
  bool areOn = false;
  Fields(areOn)
  static Reminders Read(const Topic& topic) { return {topic.IsOn("push_switch/push_switch")}; }
};
RemoteRecord<Reminders> reminders{"topic-8mu9rqli3", Renewed::AtOnce}, later{"topic-8mu9rqli3"};

}  // namespace

// --- calls ---

TEST_F(Phone, AnUnusableAnswerGivesTheDefault) {
  struct Case {
    const char* answer;
    bool flag;
    int whole;
    float real;
    const char* text;
  };
  const Case cases[] = {
      {R"("")", true, 5, 0.5f, "none"},    {R"(" False ")", false, 5, 0.5f, " False "},
      {R"(" 12 ")", true, 12, 12, " 12 "}, {"\"(1,200.00)\"", true, -1200, -1200, "(1,200.00)"},
      {"2.5", true, 5, 2.5f, "2.5"},       {R"("maybe")", true, 5, 0.5f, "maybe"}};
  for (auto& one : cases) {
    phone->Set("a.b", one.answer);
    EXPECT_EQ(PlatformBridge::getConfigBoolean("a.b", true), one.flag) << one.answer;
    EXPECT_EQ(PlatformBridge::getConfigInt("a.b", 5), one.whole) << one.answer;
    EXPECT_EQ(PlatformBridge::getConfigFloat("a.b", 0.5f), one.real) << one.answer;
    EXPECT_EQ(PlatformBridge::getConfigString("a.b", "none"), one.text) << one.answer;
  }
}

TEST_F(Phone, ItIsToldEverythingAsText) {
  PlatformBridge::SetMiniGameSwitch(true);
  PlatformBridge::SetGDPRGranted(true);
  PlatformBridge::SetCustomUserPropertyDouble("ratio", 0.2);
  PlatformBridge::LogVantorEvent("score", 2.0);
  PlatformBridge::SendFirebase("end", Json::Object({{"a", 1}, {"b", "x"}}));
  PlatformBridge::SendFirebase("end", {});
  PlatformBridge::LogFirebaseAnalyticsEvent(Lines{"a", "b", "c"});
  PlatformBridge::LogFirebaseAnalyticsEvent({});
  PlatformBridge::HapticFeedback(2);
  Reports::Get().Event("round", Json::Object({{"score", 3}}));
  EXPECT_EQ(Told(), (Lines{"setMiniGameSwitch(true)", "setGDPRGranted(True)",
                           "setCustomUserPropertyDouble(ratio, 0.2)", "logVantorEvent(score, True, 2)",
                           R"(logFirebaseEvent(end, a\|1\|b\|x\))", "logFirebaseEvent(end, )",
                           "logFirebaseAnalyticsEvent(a==b==c)", "hapticFeedback(CONFIRM)",
                           R"(report(round, {"score":3}))"}));
  EXPECT_THROW(Reports::Get().Event("round", Json::Array({1})), engine::JsonError);
  EXPECT_THROW(phone->Call("getWeather", {}), HostError);
}

TEST_F(Phone, ConsentIsAskedForUntilThereIsAnAnswer) {
  phone->Set("getConsentString", R"("")");
  EXPECT_EQ(PlatformBridge::GetConsentString(), "");
  phone->Set("getConsentString", R"(" 101 ")");
  EXPECT_EQ(PlatformBridge::GetConsentString(), "101");
  phone->Set("getConsentString", R"("000")");
  EXPECT_EQ(PlatformBridge::GetConsentString(), "101");
}

TEST_F(Phone, ItKnowsItselfAgain) {
  auto id = PlatformBridge::getDeviceId();
  EXPECT_EQ(id.size(), 36u);
  EXPECT_TRUE(PlatformBridge::isFirstDay());
  EXPECT_EQ(PlatformBridge::GetNativeData()["first_version"].AsText(), "1.0.0");
  Restart(R"({"answers":{"getAppVersionName":"1.1.0"}})");
  SetTime("2026-06-25 08:00:00");
  EXPECT_EQ(PlatformBridge::getDeviceId(), id);
  auto facts = PlatformBridge::GetNativeData();
  EXPECT_EQ(facts["uuid"].AsText(), id);
  EXPECT_EQ(facts["first_version"].AsText(), "1.0.0");
  EXPECT_EQ(facts["version"].AsText(), "1.1.0");
  EXPECT_FALSE(PlatformBridge::isFirstDay());
}

TEST_F(Phone, DamagedSettingsAreNoSettings) {
  engine::Files::WriteFile(folder / "settings.json", R"({"topics": {)");
  auto damaged = LocalHost::FromFile(folder / "settings.json");
  EXPECT_EQ(damaged.Call("getCountrySource", {}), "settings");
}

TEST_F(Phone, NotificationsWaitForTheirTimeEvenWhenTheGameIsClosed) {
  auto schedule = [](const char* title, const char* time) {
    return PlatformBridge::ScheduleNotification("news", title, "", *engine::DateTime::Parse(time),
                                                R"({"PushTypeID":2})");
  };
  auto waiting = [&] {
    Lines titles;
    for (auto& one : phone->Memory().Notifications()) titles.push_back(one["title"].AsText());
    return titles;
  };
  schedule("past", "2026-06-24 07:00:00");
  schedule("noon", "2026-06-24 12:00:00");
  int evening = schedule("evening", "2026-06-24 20:00:00");
  schedule("tomorrow", "2026-06-25 09:30:00");
  EXPECT_EQ(waiting(), (Lines{"noon", "evening", "tomorrow"}));

  Restart();
  SetTime("2026-06-24 13:00:00");
  PlatformBridge::CancelNotification(evening);
  EXPECT_EQ(waiting(), Lines{"tomorrow"});
  phone->OpenNotification(4);
  EXPECT_EQ(PlatformBridge::GetOpeningNotification()["data"].AsText(), R"({"PushTypeID":2})");
  EXPECT_TRUE(PlatformBridge::GetOpeningNotification().IsNull());
}

TEST_F(Phone, ARunningGameHearsOfItsNotifications) {
  struct Ear final : engine::Component, HostListener {
    Lines heard;
    void Hear(std::string_view message, const std::string& text) override {
      heard.push_back(fmt::format("{} {}", message, text));
    }
  };
  Ear& ear = engine::Object::Make("NotificationManager").Add<Ear>();
  auto schedule = [](const char* time) {
    return PlatformBridge::ScheduleNotification("news", "Hi", "", *engine::DateTime::Parse(time), "");
  };
  schedule("2026-06-24 07:59:00");
  int noon = schedule("2026-06-24 12:00:00");
  PlatformBridge::CancelNotification(schedule("2026-06-24 12:00:00"));
  SetTime("2026-06-24 12:00:01");
  Frame();
  Frame();
  EXPECT_EQ(ear.heard, Lines{fmt::format("OnNotificationReceived {}", noon)});
}

// --- what it says ---

TEST_F(Phone, ItMaySpeakBeforeAnybodyListens) {
  Begin(R"({"answers":{"askForConsent":true}})");
  phone->Begin();
  World::Pass(0.5);
  EXPECT_EQ(above.Take(), Lines{});
  Add<NativeCall>();
  Frame();
  EXPECT_EQ(above.Take(), Lines{"consent?"});
  PlatformBridge::SetGDPRGranted(true);
  Frame();
  EXPECT_EQ(above.Take(), (Lines{"trackers", "unlimited"}));
}

TEST_F(Phone, TheConfigurationArrivesASecondAfterEachStart) {
  auto start = [&] {
    Begin();
    phone->Begin();
    Add<NativeCall>();
    bool before = VantorRemoteController::Instance().HaveFetchRemoteConfig();
    World::Pass(1.1);
    ManagerLocalData::SaveData();
    EXPECT_TRUE(VantorRemoteController::Instance().HaveFetchRemoteConfig());
    return std::pair(before, Told("logVantorTopicEvent").size());
  };
  EXPECT_EQ(start(), std::pair(false, size_t{1}));
  EXPECT_EQ(start(), std::pair(true, size_t{0})) << "only the first one ever is reported";
}

TEST_F(Phone, AChangedTopicIsReadAgainWhileTheGameRuns) {
  Begin();
  phone->Begin();
  Add<NativeCall>();
  EXPECT_FALSE(reminders->areOn);
  EXPECT_FALSE(later->areOn);
  phone->Set("topic-8mu9rqli3/push_switch", R"({"push_switch":"on"})");
  Frame();
  EXPECT_TRUE(reminders->areOn);
  EXPECT_FALSE(later->areOn) << "most records wait for the next start";
}

TEST_F(Phone, SettingsMayBeEditedWhileThePlayerIsAway) {
  auto write = [&](std::string_view text) { engine::Files::WriteFile(folder / "settings.json", text); };
  write(R"({"topics":{"topic-8mu9rqli3":{}},"answers":{"getCountry":"DE"}})");
  Begin();
  *phone = LocalHost::FromFile(folder / "settings.json");
  phone->Begin();
  Add<NativeCall>();
  phone->Set("getCountry", "FR");
  EXPECT_FALSE(reminders->areOn);
  write(
      R"({"topics":{"topic-8mu9rqli3":{"push_switch":{"push_switch":"on"}}},"answers":{"getCountry":"DE"}})");
  World::Resume();
  Frame();
  EXPECT_TRUE(reminders->areOn);
  EXPECT_EQ(PlatformBridge::GetCountry(), "FR") << "nobody has touched that line";
}

TEST_F(Phone, ConsentDecidesWhetherDataUseIsLimited) {
  for (auto [consent, limits] : {std::pair("11111111111", "unlimited"),
                                 {"", "unlimited"},
                                 {"null", "unlimited"},
                                 {"none", "unlimited"},
                                 {"11111011111", "limited"},
                                 {"1111", "limited"}}) {
    Begin();
    phone->Set("getConsentString", Json(consent).Text());
    Add<NativeCall>().OnGDPRGranted();
    EXPECT_EQ(above.Take(), (Lines{"trackers", limits})) << consent;
  }
}

TEST_F(Phone, TheFirstReturnAfterAnAdsClickCounts) {
  Begin();
  Add<NativeCall>();
  Say("OnActivityStart", "500");
  EXPECT_FALSE(AdVisit::Take()) << "there was no click";
  AdVisit::Begin(1000);
  for (auto time : {"1000", "soon", "1200", "1300"}) Say("OnActivityStart", time);
  EXPECT_EQ(AdVisit::Take(), 200);
}

// --- events that wait ---

TEST_F(Phone, EventsThatWaitedGoOutInOrderAndOnce) {
  struct Moody : LocalHost {
    int answers = 100;
    std::string Call(std::string_view method, std::span<const std::string> arguments) override {
      if (--answers < 0) throw HostError("busy");
      return LocalHost::Call(method, arguments);
    }
  };
  DeferredRuleEvents::Instance().Add("revenue", "0.1");
  DeferredRuleEvents::Instance().Add("revenue", "0.2");
  DeferredRuleEvents::Instance().AddOfTopic("topic-a", "click", "");
  Restart();
  Moody moody;
  Host::Use(&moody);
  auto told = [&] {
    Lines lines;
    for (auto& one : moody.Log()) lines.push_back(fmt::format("{}", fmt::join(one.arguments, " ")));
    moody.ClearLog();
    return lines;
  };
  moody.answers = 1;
  DeferredRuleEvents::Instance().SendAll();
  EXPECT_EQ(told(), Lines{"revenue True 0.1"});
  moody.answers = 100;
  DeferredRuleEvents::Instance().SendAll();
  EXPECT_EQ(told(), (Lines{"revenue True 0.2", "topic-a click True "}));
  DeferredRuleEvents::Instance().SendAll();
  EXPECT_EQ(told(), Lines{});
}

TEST_F(Phone, ADamagedListOfEventsBeginsAnew) {
  Preferences::SetText("Pref_VTAsyncEvents", R"([{"Key":)");
  DeferredRuleEvents::Instance().Add("revenue", "0.1");
  EXPECT_EQ(Preferences::GetText("Pref_VTAsyncEvents"), R"([{"Key":"revenue","Value":"0.1"}])");
}

// --- leaving and coming back ---

TEST_F(Phone, OnlyAReturnFromOutsideShowsAnAd) {
  Begin();
  auto& life = ApplicationLifeCycleManager::Instance();
  World::Pass(0.2);
  int second = 0;
  auto comeBack = [&] {
    SetTime(fmt::format("2026-06-24 08:00:{:02}", 10 + second++));
    World::Resume();
    World::Pass(0.2);
    return above.Take();
  };
  const Lines ad{"warm start ad"}, none;
  EXPECT_EQ(comeBack(), none) << "the game has only just started";
  life.LetReturnsBringAds();
  EXPECT_EQ(comeBack(), ad);
  World::Resume();
  World::Pass(0.2);
  EXPECT_EQ(above.Take(), none) << "twice within a second";
  life.OnAdShow();
  EXPECT_EQ(comeBack(), none);
  EXPECT_EQ(comeBack(), none);
  life.OnAdClose();
  EXPECT_EQ(comeBack(), none);
  EXPECT_EQ(comeBack(), ad);
  life.OnBannerClick();
  EXPECT_EQ(comeBack(), none);
  EXPECT_EQ(comeBack(), ad);
}

TEST_F(Phone, ASessionIsCountedEveryTwoMinutes) {
  Preferences::SetText("session_update_timestamp", "yesterday");
  Begin();
  ApplicationLifeCycleManager::Instance();
  auto sessionsAt = [&](std::string_view time) {
    SetTime(time);
    World::Resume();
    World::Pass(0.1);  // the pass runs a tenth of a second later
    Frame(0);
    return Preferences::GetInt("session_count");
  };
  EXPECT_EQ(sessionsAt("2026-06-24 09:00:00"), 1) << "an unreadable time counts as none";
  EXPECT_EQ(sessionsAt("2026-06-24 09:02:01"), 1);
  EXPECT_EQ(sessionsAt("2026-06-24 09:02:02"), 2);
  EXPECT_EQ(sessionsAt("2026-06-24 09:04:03"), 2) << "counted from the session's start";
}

TEST_F(Phone, ItIsReportedFromWhereThePlayerLeft) {
  Begin();
  auto& life = ApplicationLifeCycleManager::Instance();
  World::Pause();
  EXPECT_EQ(Told("report"), Lines{R"(report(exit_from_app, {"timestamp":"1782288000000"}))"});
  life.IsAfterLoading = true;
  struct : ModeOfPlay {
    std::string_view section;
    std::string_view Section() const override { return section; }
  } mode;
  ModeOfPlay::Enter(mode);
  for (auto [section, from, back] : {std::tuple("minigame", "minigames", "minigame"),
                                     {"dc", "daily_challenge", "dc"},
                                     {"event", "events", "event"},
                                     {"", "classic_mode", "homepage"}}) {
    mode.section = section;
    World::Pause();
    EXPECT_EQ(Told("report"),
              Lines{fmt::format(R"(report(exit_from_app, {{"timestamp":"1782288000000","ExitFrom":"{}"}}))",
                                from)});
    EXPECT_EQ(PlayerProfile::LastQuitBackType(), back);
  }
}

TEST_F(Phone, AShortcutOpensItsScreenOnceTheRoundStands) {
  Begin();
  phone->ChooseShortcut("minigame");
  Add<ShortcutsManager>();
  World::Pass(1);
  EXPECT_EQ(above.Take(), Lines{});
  GameGlobals::IsResourceLoaded = GameGlobals::HasGameStarted = true;
  Frame();
  EXPECT_EQ(above.Take(), Lines{"mini games"});
  EXPECT_EQ(Told(), Lines{"logVantorTopicEvent(topic-8ib47ce3o, mini_game_click, False, )"});

  World::Resume();
  World::Pass(0.1);
  EXPECT_EQ(above.Take(), Lines{}) << "the phone gives an action once";
  phone->ChooseShortcut("feedback");
  World::Resume();
  World::Pass(0.1);
  EXPECT_EQ(above.Take(), Lines{"long_press_icon"});
}
