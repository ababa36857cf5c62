#pragma once

namespace game {

// What else happens when a board opens and a round begins on it: it is reported, and now and then the player
// is asked how he likes the game.
class RoundOpening {
 public:
  static void BoardOpened();
  static void RoundBegan(bool isNew);

 private:
  static void ReportNewRound();
};

}  // namespace game
