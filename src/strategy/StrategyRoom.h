#pragma once

namespace game {

// The line strategy, the recorder and the replay answer the board from here on. Whoever opens the game opens
// this room, after the host.
class StrategyRoom {
 public:
  static void Open();
};

}  // namespace game
