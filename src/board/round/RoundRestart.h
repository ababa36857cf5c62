#pragma once
#include "state/neighbours/Ads.h"

namespace game {

// The player gives up a running round for a new one.
class RoundRestart {
 public:
  // False, and nothing happens, while the board moves. `adPlace` tells for what an ad may come.
  static bool Restart(AdPlace adPlace);
};

}  // namespace game
