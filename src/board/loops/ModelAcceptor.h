#pragma once

namespace game {

class BaseGameLoop;

// The round's end of the bus from the screen: turns each command into a call of the loop that is played, or
// of whoever waits for that answer.
class ModelAcceptor {
 public:
  // From now on commands go to this loop, until another one registers or it is destroyed.
  static void Register(BaseGameLoop& gameLoop);
  static BaseGameLoop* GameLoop();  // null between two scenes
};

}  // namespace game
