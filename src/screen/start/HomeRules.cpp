#include "screen/start/HomeRules.h"

#include <algorithm>

#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"

namespace game {

HomeRules HomeRules::Read(const Topic& topic) {
  Topic page = topic / "menu_homepage_switch" / "show_time_version2.0", quit = page / "quit_and_back";
  HomeRules rules{.hasButton = topic.IsOn("menu_show_switch/show_switch"),
                  .isOn = topic.IsOn("menu_homepage_switch/homepage_switch"),
                  .afterHome = quit.Text("classic_quit", "classic"),
                  .afterBoard = quit.Text("classic_gameover_quit", "homepage"),
                  .afterJourney = quit.Text("event_quit", "event"),
                  .afterDaily = quit.Text("dc_quit", "dc"),
                  .afterMiniGames = quit.Text("minigame_quit", "minigame")};
  page.Read("first_show_time/round_start", rules.firstRound);
  page.Read("first_show_time/feature_unlock", rules.modes, {"dc", "event", "minigame"});
  return rules;
}

bool HomeRules::OpensHome() const {
  if (!isOn) return false;
  if (firstRound >= 0 && PlayerProfile::TotalRound() + PlayerProfile::JourneyLevelCount() >= firstRound) {
    LogHelper::Log("the home page opens: round_start");
    return true;
  }
  auto open = std::ranges::find_if(modes, [](const std::string& mode) {
    return (mode == "dc" && DailyChallenge::Get().IsUnlocked()) ||
           (mode == "event" && Journey::Get().IsOpen()) ||
           (mode == "minigame" && MiniGames::Get().IsFirstUnlocked());
  });
  if (open == modes.end()) return false;
  LogHelper::LogFormat("the home page opens: {}", *open);
  return true;
}

bool HomeRules::LeadsOnlyHome(std::string_view closed) const {
  if (closed == "minigame" && PlayerProfile::AreMiniGamesGuided()) return false;
  if (closed == "events" && PlayerProfile::IsJourneyGuided()) return false;
  for (auto* next : {&afterHome, &afterBoard, &afterJourney, &afterDaily, &afterMiniGames})
    if (*next != "homepage") return false;
  return OpensHome();
}

std::string HomeRules::NextStart(std::string_view left) const {
  if (left == "homepage") return afterHome;
  if (left == "classic") return afterBoard;
  if (left == "event") return afterJourney;
  if (left == "dc") return afterDaily;
  if (left == "minigame") return afterMiniGames;
  return "homepage";
}

}  // namespace game
