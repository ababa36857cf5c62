#pragma once
#include <map>
#include <string>

#include "app/Singleton.h"
#include "modes/minigames/LeverNumbers.h"
#include "state/neighbours/MiniGames.h"

namespace game {

// Numbers that a tester tries out in a mini game, in place of the configured ones. They last until the game
// is closed.
class MiniGameTrials : public Singleton<MiniGameTrials> {
 public:
  struct Trial {
    bool isOn = false;
    LeverNumbers numbers;
    std::string stack;  // its id; "": whichever comes
  };
  Trial& Of(MiniGameType game) { return _trials[game]; }
  // Null for players, and while it is switched off.
  static const Trial* Running(MiniGameType game);

 private:
  std::map<MiniGameType, Trial> _trials;
};

}  // namespace game
