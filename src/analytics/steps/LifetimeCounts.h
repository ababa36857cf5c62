#pragma once
#include <string_view>

#include "state/neighbours/Reports.h"

namespace game {

// Counts rounds, ads and playing time over a player's whole life with the game. Whoever brought him here is
// told when a count has come to its next step.
class LifetimeCounts {
 public:
  static void RoundPlayed(CountedRounds rounds);
  static void TimePlayed(CountedRounds rounds, int seconds);
  static void LevelReached(int level);
  static void MainRoundOver();  // what the profile counts: its rounds, their time and new bests

  static void VideoSeen(std::string_view entrance);
  static void AdSeen(std::string_view entrance);  // between two screens
  static void SplashSeen();                       // while the game opened or came back
};

}  // namespace game
