#pragma once
#include <functional>
#include <set>

#include "modes/journey/InsertedLevels.h"
#include "modes/journey/JourneyCalendar.h"
#include "modes/journey/JourneyLevels.h"
#include "state/neighbours/AssetBundles.h"

namespace game {

// The content that a journey needs beside the game's own: its pictures, levels and words, and the games that
// come between its levels. What is missing is fetched.
class JourneyContent {
 public:
  JourneyContent(const JourneyCalendar& calendar, InsertedLevels& inserted)
      : _calendar(calendar), _inserted(inserted) {}

  // All of it. The games in between may still come while the player is on his way, as long as none may stand
  // there.
  bool IsOnPhone(int journey);
  void Fetch(int journey);
  void FetchAhead(int journey);  // what is missing, while the player does something else
  void FetchNext();              // in good time
  void FetchGames(int journey);
  // Calls `enter` when all of the present journey has come, perhaps at once; never when something failed.
  // With what is here the player may go there, while anything newer comes for the next time.
  void Enter(std::function<void()> enter);
  const JourneyLevels& Levels();  // of the present journey

 private:
  AssetBundles::Groups GroupsOf(int journey) const;
  void FetchMissingGames();
  void ForgetNewest();
  void ReadNewest();  // there may be other texts and levels now

  const JourneyCalendar& _calendar;
  InsertedLevels& _inserted;
  std::set<std::string> _games;  // that are still wanted, each until its newest form is here
  JourneyLevels _levels;
  int _levelsOf = 0;  // the journey whose levels have been read
};

}  // namespace game
