#pragma once
#include <functional>
#include <set>

#include "modes/journey/JourneyCalendar.h"
#include "state/neighbours/AssetBundles.h"

namespace game {

// The content that a journey needs beside the game's own: its pictures, levels and words, and the games that
// come between its levels. What is missing is fetched.
class JourneyBundles {
 public:
  explicit JourneyBundles(const JourneyCalendar& calendar) : _calendar(calendar) {}
  // All of it is here. The games in between may still come while the player is on his way, unless it waits
  // for them.
  bool AreHere(int journey, const AssetBundles::Groups& gamesBetween, bool waitsForGames) const;
  // `here` is called when it all has come, perhaps at once; never when something failed.
  void Fetch(int journey, std::function<void()> here);
  // The same for who wants to go there: with what is here he may, while anything newer comes for the next
  // time.
  void Enter(int journey, std::function<void()> enter);
  void FetchGames(const AssetBundles::Groups& gamesBetween);

 private:
  AssetBundles::Groups GroupsOf(int journey) const;
  void FetchMissingGames();
  void ForgetNewest();

  const JourneyCalendar& _calendar;
  std::set<std::string> _games;  // that are still wanted, each until its newest form is here
};

}  // namespace game
