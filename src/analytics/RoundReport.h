#pragma once

namespace game {

// Tells all about a finished round of the main game, in one event with some eighty figures, and what it adds
// to the player's life with the game. A round in which nothing happened only counts.
class RoundReport {
 public:
  static void Send();
};

}  // namespace game
