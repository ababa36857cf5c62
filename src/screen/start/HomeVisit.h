#pragma once
#include <string_view>

#include "app/Lasting.h"
#include "base/Fields.h"

namespace game {

// What the home page and the screens around it know about each other.
class HomeVisit {
 public:
  // Why the page opens. The first three lead on at once, to where the player left the game.
  enum class Reason { ToDaily = 1, ToMiniGames, ToJourney, GameOpened, Settings, ModeLeft };

  // Over the main board. From another mode the way leads there first.
  static void Open(Reason reason);

  // A mode was opened from the page: who leaves that mode finds the page again.
  inline static bool ComesBack = false;
  // The page introduces a new mode: a tap only goes on with that.
  inline static bool IsGuiding = false;

  // The player has yet to find out that there is such a page.
  static bool IsNew();
  static void MarkSeen();

  Fields(ComesBack, IsGuiding)
};

struct HomeOpened {  // tells the page why
  static constexpr std::string_view event = "COLD_START_OPEN_HOMEMAINPAGE_TYPE";
  HomeVisit::Reason reason;
};

inline const bool homeVisitIsRemembered = FirstValues<HomeVisit>::Remember();

}  // namespace game
