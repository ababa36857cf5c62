#pragma once
#include <string_view>

namespace game {

// The player gives up a running round for a new one.
class RoundRestart {
 public:
  // False, and nothing happens, while the board moves. `adPlace` names the menu for the reports on ads.
  static bool Restart(std::string_view adPlace);
};

}  // namespace game
