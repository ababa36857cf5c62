#include <set>

#include "Eventually.h"
#include "base/Clock.h"
#include "engine/Server.h"
#include "services/FreshServices.h"
#include "services/dialogs/DialogController.h"
#include "services/dialogs/ManagerDialog.h"
#include "services/dialogs/notices/NoInternetConnectionDialog.h"
#include "services/phone/BoardBanner.h"
#include "services/phone/ManagerVibrator.h"
#include "services/phone/NativeDataManager.h"
#include "services/phone/ReminderPlan.h"
#include "state/ModeOfPlay.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Reports.h"

namespace game {

using namespace engine;

namespace {

struct Phone : FreshServices {};

struct Banners final : Ads {
  std::vector<std::string> seen;
  void ShowBanner() override { seen.push_back(fmt::format("shown at {:.0f}", Clock::Game())); }
  void HideBanner(std::string_view entrance) override {
    seen.push_back(fmt::format("hidden by {}", entrance));
  }
};

}  // namespace

TEST_F(Phone, VibrationNeedsThePlayersSwitch) {
  phone.Set("topic-8a21ixizu/configs",
            R"({"switchflag":"on","bomber":{"mode":[0,25],"vibration_intensity":[0,90],"repeat":4}})");
  ManagerVibrator& vibrator = ManagerVibrator::Instance();
  for (std::string_view off : {"", "off", "dontShow"}) {
    ManagerLocalData::SetStringData("VIBRATE_SWITCH", off);
    vibrator.VibratorStart(eVibratorMode::bomber);
  }
  EXPECT_TRUE(Told("vibratorStart").empty());
  ManagerLocalData::SetStringData("VIBRATE_SWITCH", "on");
  vibrator.VibratorStart(eVibratorMode::bomber);
  vibrator.VibratorStart(eVibratorMode::upward_continuous);
  EXPECT_EQ(Told("vibratorStart"), (std::vector<std::string>{"0,25|0,90|4"}));
}

TEST_F(Phone, HapticTapsKeepTheirPauses) {
  phone.Set("topic-8a21ixizu/configs",
            R"({"switchflag":"on","vibration_mode":"haptics","combo":{"mode":[2,100,0,50,1]}})");
  ManagerLocalData::SetStringData("VIBRATE_SWITCH", "on");
  ManagerVibrator::Instance().VibratorStart(eVibratorMode::combo);
  EXPECT_EQ(Told("hapticFeedback"), (std::vector<std::string>{"CONFIRM"}));
  World::Pass(0.14);
  EXPECT_EQ(Told("hapticFeedback").size(), 1u);
  World::Pass(0.1);
  EXPECT_EQ(Told("hapticFeedback"), (std::vector<std::string>{"CONFIRM", "VIRTUAL_KEY"}));
}

TEST_F(Phone, AnIdThatComesLateIsKeptForTheNextStart) {
  phone.Set("getFireBaseAppInstanceId", "\"\"");
  auto& facts = NativeDataManager::Instance();
  facts.Init();
  World::Pass(8);
  EXPECT_EQ(Told("initiateFireBaseAppInstanceId").size(), 1u);
  phone.Set("getFireBaseAppInstanceId", "\"pearl-1\"");
  World::Pass(7);
  EXPECT_EQ(facts.FirebaseAppInstanceId, "pearl-1");
  EXPECT_EQ(ManagerLocalData::GetStringData("FirebaseAppInstanceId"), "pearl-1");
  phone.Set("getNativeData", "\"none\"");
  facts.Init();  // a phone that tells nonsense
  EXPECT_EQ(facts.GetUserId(), "");
}

// Reminders are pending only while the player is away, also when the game was closed for good meanwhile.
TEST_F(Phone, RemindersComeOnlyWhileThePlayerIsAway) {
  phone.Set("topic-8mu9rqli3/push_switch", R"({"push_switch":"on"})");
  phone.Set("topic-8mu9rqli3/push_strategy",
            R"({"fixed_time_push":{"push_time":["9:05","20:00"],"push_day":[1],
            "push_type_available":["main_game_play"],"push_type_weight":[1],"push_type_id_list":[[1]]}})");
  phone.Set("topic-8mu9rqli3/push_content_list",
            R"({"push_list":[{"id":1,"title":[{"language":"en","text":"Hi"}],
            "content":[{"language":"en","text":"Play?"}]}]})");
  Make("<notificationManager/>");
  World::Frame(0.01);
  World::Pause();
  auto pending = Told("scheduleNotification");
  ASSERT_EQ(pending.size(), 2u);
  EXPECT_EQ(
      pending[0],
      R"(channel_id|Hi|Play?|2026-06-25T09:05:00|{"PushMode":"fixed_time_push","PushType":"main_game_play",)"
      R"("PushTypeID":1,"PushTime":"95","PushDay":1})");
  World::Resume();
  EXPECT_EQ(Told("cancelNotification"), (std::vector<std::string>{"1", "2"}));

  ManagerLocalData::SetInt("NOTIFY_SWITCH", 0);
  World::Pause();
  EXPECT_EQ(Told("scheduleNotification").size(), 2u) << "the player wants no reminders";
  ManagerLocalData::SetInt("NOTIFY_SWITCH", 1);

  World::Pause();
  phone.ClearLog();
  World::Reset();  // closed while it was away
  Make("<notificationManager/>");
  World::Frame(0.01);
  EXPECT_EQ(Told("cancelNotification"), (std::vector<std::string>{"3", "4"}));
}

TEST_F(Phone, RemindersComeAtTheirTimesAndInTheirLanguage) {
  phone.Set("topic-8mu9rqli3/push_strategy",
            R"({"fixed_time_push":{"push_time":["9:30","25:00","noon","20:00"],"push_day":[0,1],
          "push_type_available":["dc_play","main_game_play"],"push_type_weight":[1,1],"push_type_id_list":[[1],[2,3]]}})");
  phone.Set("topic-8mu9rqli3/push_content_list", R"({"push_list":[{"id":2,"title":[
          {"text":"Hi"},{"language":"de","text":"Hallo"},{"text":"Hey"}]}]})");
  struct : DailyChallenge {
    bool isOpen = false;
    bool IsOpen() override { return isOpen; }
  } daily;
  DailyChallenge::Register(&daily);
  std::vector<std::string> times;
  for (auto time : reminderPlan->Times()) times.push_back(time.ToString("dd HH:mm"));
  EXPECT_EQ(times, (std::vector<std::string>{"24 09:30", "25 09:30", "24 20:00", "25 20:00"}));

  std::set<std::pair<int, std::string>> drawn;
  for (int i = 0; i < 50; ++i) drawn.insert(reminderPlan->Draw());
  EXPECT_EQ(drawn, (std::set<std::pair<int, std::string>>{{2, "main_game_play"}, {3, "main_game_play"}}));
  daily.isOpen = true;
  for (int i = 0; i < 50; ++i) drawn.insert(reminderPlan->Draw());
  EXPECT_TRUE(drawn.contains({1, "dc_play"}));
  DailyChallenge::Register(nullptr);

  EXPECT_EQ(reminderPlan->TitleAndText(2, "de"), (std::pair<std::string, std::string>("Hallo", "")));
  EXPECT_EQ(reminderPlan->TitleAndText(2, "fr").first, "");
  EXPECT_EQ(reminderPlan->Languages(), (std::vector<std::string>{"en", "de"}));
}

// On the very first day the rules come only after the game has started.
TEST_F(Phone, TheFirstRemindersSpeakThePlayersLanguage) {
  ManagerLocalData::SetStringData("LOCALE_COUNTRY_CODE", "de");
  Make("<notificationManager/>");
  World::Frame(0.01);
  phone.Set("topic-8mu9rqli3/push_switch", R"({"push_switch":"on"})");
  phone.Set("topic-8mu9rqli3/push_strategy",
            R"({"fixed_time_push":{"push_time":["20:00"],"push_day":[1],
            "push_type_available":["main_game_play"],"push_type_weight":[1],"push_type_id_list":[[1]]}})");
  phone.Set("topic-8mu9rqli3/push_content_list", R"({"push_list":[{"id":1,
            "title":[{"language":"en","text":"Hi"},{"language":"de","text":"Hallo"}],
            "content":[{"language":"en","text":"Play?"},{"language":"de","text":"Spielen?"}]}]})");
  AnyRemoteRecord::TopicFetched("topic-8mu9rqli3");
  World::Pause();
  auto pending = Told("scheduleNotification");
  ASSERT_EQ(pending.size(), 1u);
  EXPECT_TRUE(pending[0].starts_with("channel_id|Hallo|Spielen?|")) << pending[0];
}

TEST_F(Phone, AReminderThatOpensTheGameIsToldAtOnceAndOnce) {
  struct : Reports {
    std::vector<std::string> told;
    void OpenedByReminder(std::string_view data) override { told.emplace_back(data); }
  } reports;
  Reports::Register(&reports);
  phone.Set("getOpeningNotification", R"({"id":3,"data":"pearl"})");
  Make("<notificationManager/>");
  World::Frame(0.01);
  EXPECT_EQ(reports.told, std::vector<std::string>{"pearl"});
  World::Resume();
  EXPECT_EQ(reports.told.size(), 1u);
  Reports::Register(nullptr);
}

TEST_F(Phone, TheBannerWaitsAndCanBeTakenAway) {
  Banners banners;
  Ads::Register(&banners);
  BoardBanner::ShowSoon();
  World::Pass(6);
  EXPECT_TRUE(banners.seen.empty()) << "not in the guide";

  EndGuide();
  BoardBanner::ShowSoon();
  World::Pass(2);
  BoardBanner::ShowSoon();
  World::Pass(6);
  BoardBanner::ShowSoon();
  World::Pass(2);
  BoardBanner::Hide("chatting_room");
  World::Pass(6);
  struct : ModeOfPlay {
    bool HasBanner() const override { return false; }
  } miniGame;
  ModeOfPlay::Enter(miniGame);
  BoardBanner::ShowSoon();
  EXPECT_EQ(banners.seen,
            (std::vector<std::string>{"shown at 13", "hidden by chatting_room", "hidden by minigames"}));
}

TEST_F(Phone, TheOfflineNoticeGoesWhenTheConnectionIsBack) {
  ManagerDialog::ShowIn(Object::Make("CanvasDialogGroup"));
  Server pages;
  pages.answers = {{"/away", "HTTP/1.1 503 Away\r\nContent-Length: 0\r\n\r\n"},
                   {"/back", "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"}};
  pages.Start();
  auto settings = folder / "connection.json";
  auto ask = [&](std::string_view path) {
    std::ofstream(settings) << fmt::format(R"({{"page": "{}"}})", pages.Address(path));
  };
  ask("/away");
  Files::Replace("settings/connection", settings);

  DialogController::Open<NoInternetConnectionDialog>("wifi_enable", "force_quit");
  Object* notice = ManagerDialog::Find("NoInternetConnectionDialog");
  ASSERT_NE(notice, nullptr);
  EXPECT_TRUE(notice->FindBelow("quit")->IsShown());
  EXPECT_FALSE(notice->FindBelow("cancel")->IsShown());

  auto isThere = [] { return ManagerDialog::Find("NoInternetConnectionDialog"); };
  World::Pass(3.1);  // the first question is on its way
  for (int i = 0; i < 100; ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    World::Frame(0.001);
  }
  EXPECT_TRUE(isThere());
  ask("/back");
  World::Pass(3.1);
  EXPECT_TRUE(Eventually([&] { return !isThere(); }, 0.001));
}

}  // namespace game
