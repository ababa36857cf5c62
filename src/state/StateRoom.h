#pragma once

namespace game {

// Brings the player into the house: what an old version had stored is taken over before anything else reads
// the store, then the game remembers who plays, how far the round is and what day it is. For a game without
// screens: elsewhere LoadingScene takes the same steps, between its own.
class StateRoom {
 public:
  static void Open();
};

}  // namespace game
