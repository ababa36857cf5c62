#pragma once
#include <functional>
#include <set>

#include "state/neighbours/AssetBundles.h"

namespace game {

// The content that a journey needs beside the game's own: its pictures, levels and words, and the games that
// come between its levels. What is missing is fetched.
class JourneyBundles {
 public:
  // All of it is here, the games in between included.
  bool AreHere(int journey, const AssetBundles::Groups& gamesBetween, bool waitsForGames);
  // `here` is called when it all has come, perhaps at once; never when something failed.
  void Fetch(int journey, std::function<void()> here);

 private:
  AssetBundles::Groups GroupsOf(int journey) const;
  void FetchGames();

  std::set<std::string> _games;  // that are still wanted, each until it is here
};

}  // namespace game
