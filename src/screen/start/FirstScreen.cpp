#include "screen/start/FirstScreen.h"

#include "app/Lasting.h"
#include "app/timers/RoutineUtil.h"
#include "base/Clock.h"
#include "board/loops/RoundNow.h"
#include "board/modes/GameMode.h"
#include "board/round/RoundEnd.h"
#include "host/ApplicationLifeCycleManager.h"
#include "screen/start/HomeRules.h"
#include "screen/start/HomeVisit.h"
#include "services/dialogs/DialogController.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/AssetBundles.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

struct ThisRun {
  bool haveModesBeenIntroduced = false;
};

// Where a way leads: what the page is told, how the start is reported, and under which name the remote
// configuration counts it.
struct Way {
  std::string_view quitType;
  HomeVisit::Reason reason;
  std::string_view shown;
};
constexpr Way ways[] = {{"minigame", HomeVisit::Reason::ToMiniGames, "minigames"},
                        {"event", HomeVisit::Reason::ToJourney, "events"},
                        {"dc", HomeVisit::Reason::ToDaily, "daily_challenge"}};
constexpr std::string_view board = "classic_mode", menu = "menu";

std::string_view LastExit() {
  std::string left = PlayerProfile::LastQuitBackType();
  if (left == menu) return menu;
  for (const Way& way : ways)
    if (way.quitType == left) return way.shown;
  return board;
}

std::string_view RuleNameOf(std::string_view shown) {
  if (shown == "events") return "cold_start_event";
  if (shown == "daily_challenge") return "cold_start_dc";
  if (shown == "minigames") return "cold_start_minigame";
  return shown == menu ? "cold_start_menu" : "cold_start_classic";
}

}  // namespace

void FirstScreen::Choose() {
  bool hasJustStarted = GameGlobals::IsColdStartHomeMainPage;
  if (!GameMode::Current().HasHomePage()) {
    GameGlobals::IsColdStartHomeMainPage = false;
    return;
  }
  std::string_view shown = board;
  if (hasJustStarted) {
    shown = ChooseAfterStart();
  } else if (HomeVisit::ComesBack) {
    HomeVisit::Open(HomeVisit::Reason::ModeLeft);
  }
  bool goesOn = ReopenWhatWasLeft();
  if (!goesOn && !GameGlobals::IsHomeMainPageShowing) IntroduceModes();
  if (hasJustStarted) ReportStart(shown);
}

// Answers what is shown. Whoever has closed the game on a lost round wants a new one, not a menu.
std::string_view FirstScreen::ChooseAfterStart() {
  auto toBoard = [] {
    GameGlobals::IsColdStartHomeMainPage = false;
    return board;
  };
  if (RoundEnd::IsLostRoundLeft()) return toBoard();
  ApplicationLifeCycleManager::Instance().IsAfterLoading = true;
  if (!homeRules->OpensHome()) return toBoard();

  std::string left = PlayerProfile::LastQuitBackType();
  std::string leadsTo = left.empty() ? "" : homeRules->NextStart(left);
  if (leadsTo == "classic") return toBoard();
  for (const Way& way : ways) {
    if (way.quitType != leadsTo) continue;
    HomeVisit::Open(way.reason);
    return way.shown;
  }
  HomeVisit::Open(HomeVisit::Reason::GameOpened);
  return menu;
}

void FirstScreen::ReportStart(std::string_view shown) {
  if (Journey::Get().TakeOpenedByItself()) shown = "events";
  Reports::Get().Event("Cold_Start",
                       engine::Json::Object({{"LastExitFromApp", LastExit()}, {"ColdStartShow", shown}}));
  Reports::Get().RuleEvent(RuleNameOf(shown));
}

// A mode that has just become available says so once, over the board. On the home page its card does.
void FirstScreen::IntroduceModes() {
  if (std::exchange(Lasting<ThisRun>().haveModesBeenIntroduced, true)) return;
  if (PlayerProfile::IsNewUnlockDay() && DailyChallenge::Get().IsIntroductionDue()) {
    DailyChallenge::Get().OpenIntroduction(false);
  } else {
    RoutineUtil::Instance().Run(OpenJourneySoon());
  }
}

// It opens its map by itself, before the round begins or, when the server answers later, in the player's
// turn. Whoever plays something else by now, or has played for a while, is left alone.
engine::Task<> FirstScreen::OpenJourneySoon() {
  constexpr double patience = 30;
  auto mayOpen = [isFirst = AssetBundles::Get().IsVersionChecked()] {
    return AssetBundles::Get().IsVersionChecked() && (isFirst || RoundNow::IsBoardFree());
  };
  co_await engine::Until([&, end = engine::Clock::Unscaled() + patience] {
    return mayOpen() || engine::Clock::Unscaled() > end;
  });
  if (mayOpen() && GameMode::Current().HasHomePage()) Journey::Get().ShowAfterColdStart();
}

// Answers whether there is something. When Kip leads the player on to something new, what he left stays
// closed: later it would come in between. A wallpaper that still has to be handed over on the map waits until
// nothing else opens.
bool FirstScreen::ReopenWhatWasLeft() {
  bool isListDue = MiniGames::Get().TakeListRequest();
  bool areSettingsDue = MiniGames::Get().TakeSettingsRequest();
  bool isMapDue = Journey::Get().TakeMapRequest();
  if (HomeVisit::IsGuiding) return false;
  if (isListDue) {
    RoundEnd::MiniGamesSeen();
    Reports::Get().RuleEvent("mg_list_mg_quit");
    MiniGames::Get().OpenedFrom("from_quit_minigames");
    MiniGames::Get().Open();
  } else if (areSettingsDue) {
    RoundEnd::MiniGamesSeen();
    DialogController::Open("SettingsDialog", "default");
  } else if (isMapDue) {
    Journey::Get().OpenMap("from_event_level");
  }
  return isListDue || areSettingsDue || isMapDue;
}

}  // namespace game
