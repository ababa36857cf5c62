#pragma once
#include "app/Lasting.h"
#include "base/Fields.h"

namespace game {

// What the home page and the screens around it know about each other.
class HomeVisit {
 public:
  // Why the page opens. The first three lead on at once, to where the player left the game.
  enum class Reason { ToDaily = 1, ToMiniGames, ToJourney, GameOpened, Settings, ModeLeft };
  // Tells the page its reason, as a number.
  static constexpr std::string_view openType = "COLD_START_OPEN_HOMEMAINPAGE_TYPE";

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

inline const bool homeVisitIsRemembered = FirstValues<HomeVisit>::Remember();

}  // namespace game
