#pragma once
#include <vector>

#include "state/neighbours/MiniGames.h"

namespace game {

// In which order the player gets the mini games, and which of them the settings offer as well. The order is
// chosen when he first hears of them and stays.
class MiniGameOrder {
 public:
  using Games = std::vector<MiniGameType>;
  MiniGameOrder();

  // An unknown game keeps its place, so that those behind it unlock when they should.
  const Games& All() const { return _all; }
  const Games& InSettings() const { return _inSettings; }
  int PlaceOf(MiniGameType game) const;          // from 0; -1: it isn't among them
  int PlaceInSettings(MiniGameType game) const;  // the same
  void MoveToFront(MiniGameType game);           // until the game is closed

 private:
  Games _all, _inSettings;
};

}  // namespace game
