#include "buses/Announce.h"
#include "menus/Announcements.h"
#include "menus/FreshMenus.h"
#include "screen/ScreenRoom.h"
#include "screen/start/HomeVisit.h"
#include "services/dialogs/DialogController.h"
#include "services/localization/LocalizationManager.h"
#include "state/Announcements.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"

namespace game {

using namespace engine;

namespace {

struct TestDaily : DailyChallenge {
  DailyState state = DailyState::Locked;
  bool isNew = false;
  std::string opened;
  DailyState State() override { return state; }
  bool IsIntroductionDue() override { return isNew; }
  void OpenCalendar(std::string_view entrance) override { opened = entrance; }
  void OpenIntroduction(bool) override {
    isNew = false;
    opened = "introduction";
  }
};

struct TestJourney : Journey {
  JourneyStatus status = JourneyStatus::None;
  int id = 1;
  bool isNew = false, hasSeenMap = true, hasInserted = false;
  std::string opened;
  JourneyStatus Status() override { return status; }
  int CurJourneyId() override { return id; }
  int CurLevel() override { return 12; }
  int LevelCount() override { return 30; }
  int SecondsLeft() override { return 2 * 86400 + 14 * 3600; }
  std::string Name(int) override { return "Coral Lagoon"; }
  bool IsOnPhone(int) override { return true; }
  bool HasSeenMap() override { return hasSeenMap; }
  bool HasInsertedLevel() override { return hasInserted; }
  bool OpenNext() override {
    if (isNew) status = JourneyStatus::Open;
    return std::exchange(isNew, false);
  }
  void OpenMap(std::string_view entrance) override { opened = entrance; }
  void Play() override { opened = "level"; }
};

struct TestGames : MiniGames {
  MiniGamesButton button = MiniGamesButton::Hidden;
  MiniGamesButton Button() override { return button; }
  bool IsAnyUnlocked() override { return button > MiniGamesButton::Locked; }
  bool HasUnplayed() override { return button == MiniGamesButton::NotPlayed; }
};

struct TestAds : Ads {
  bool hasBanner = true;
  void ShowBanner() override { hasBanner = true; }
  void HideBanner(std::string_view) override { hasBanner = false; }
};

struct Home : FreshMenus {
  TestDaily daily;
  TestJourney journey;
  TestGames games;
  TestAds ads;

  void SetUp() override {
    FreshMenus::SetUp();
    ScreenRoom::Open();
    DailyChallenge::Register(&daily);
    Journey::Register(&journey);
    MiniGames::Register(&games);
    Ads::Register(&ads);
  }
  static void Open(HomeVisit::Reason reason = HomeVisit::Reason::Settings) {
    HomeVisit::Open(reason);
    Pass(0.4);
  }
  static void Play() {
    Tap("GreenBtn");
    Pass(0.4);
  }
  static bool IsSeenIn(std::string_view card, std::string_view what) {
    Object* object = Find(card).FindBelow(what);
    return object && object->IsVisible();
  }
};

}  // namespace

TEST_F(Home, EachCardTellsHowItsModeStands) {
  LocalizationManager::Instance();  // the time that is left is said in words
  Open();
  for (const char* card : {"BtnDc", "BtnEvents", "BtnMiniGame"})
    EXPECT_FALSE(IsSeen(card)) << card << " isn't there yet";
  Play();

  daily.state = DailyState::ToPlay;
  journey.status = JourneyStatus::Locked;
  games.button = MiniGamesButton::Locked;
  Open();
  EXPECT_TRUE(IsSeenIn("BtnDc", "Exclamation"));
  EXPECT_FALSE(IsSeenIn("BtnDc", "Done"));
  EXPECT_TRUE(IsSeenIn("BtnEvents", "objLock"));
  EXPECT_TRUE(IsSeenIn("BtnMiniGame", "lock"));
  Play();

  daily.state = DailyState::Done;
  journey.status = JourneyStatus::Open;
  games.button = MiniGamesButton::NotPlayed;
  Open();
  EXPECT_FALSE(IsSeenIn("BtnDc", "Exclamation"));
  EXPECT_TRUE(IsSeenIn("BtnDc", "Done"));
  EXPECT_EQ(Reads("textTime"), "2d 14h");
  EXPECT_EQ(Reads("textLevel"), "11/30");
  EXPECT_TRUE(IsSeenIn("BtnMiniGame", "Exclamation"));
}

// A journey may end, or a level in between be skipped, while the page is open.
TEST_F(Home, OnlyButtonsThatLeadSomewhereAreSeen) {
  journey.status = JourneyStatus::Open;
  Open();
  Tap("BlueBtn");
  EXPECT_EQ(journey.opened, "level");

  journey.hasInserted = true;
  Announce(JourneyMoved{});
  EXPECT_TRUE(IsSeen("BtnPlaySpecialJourney"));
  EXPECT_FALSE(IsSeen("BlueBtn"));

  journey.hasInserted = false;
  journey.status = JourneyStatus::Completed;
  Announce(NewsChanged{});
  EXPECT_FALSE(IsSeen("BtnPlaySpecialJourney"));
  EXPECT_FALSE(IsSeen("BlueBtn"));
  EXPECT_TRUE(IsSeen("GreenBtn"));
}

TEST_F(Home, TheBannerMakesRoomEachTime) {
  for (int visit = 0; visit < 2; ++visit) {
    Open();
    EXPECT_FALSE(ads.hasBanner) << "visit " << visit;
    EXPECT_TRUE(GameGlobals::IsHomeMainPageShowing);
    Play();
    Pass(6);
    EXPECT_TRUE(ads.hasBanner) << "after visit " << visit;
    EXPECT_FALSE(GameGlobals::IsHomeMainPageShowing);
  }
}

// One new mode at a time. Whoever leaves in the middle of it is told again.
TEST_F(Home, ANewModeIsIntroducedOnce) {
  journey.status = JourneyStatus::Locked;
  journey.isNew = daily.isNew = true;
  Open();
  EXPECT_FALSE(IsSeen("tip")) << "Kip greets first";
  Pass(1);
  EXPECT_TRUE(IsSeen("tip"));
  DialogController::Close("HomePage");
  Pass(0.1);

  Open();
  Pass(1);
  ASSERT_TRUE(IsSeen("tip"));
  while (IsSeen("tip")) Tap("BtnEvents");
  EXPECT_EQ(journey.opened, "from_menu");
  DialogController::Close("HomePage");
  Pass(0.1);

  Open();
  Pass(1);
  EXPECT_FALSE(IsSeen("tip")) << "the daily challenge waits for another day";
}

}  // namespace game
