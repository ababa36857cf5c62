#pragma once

namespace game {

// What must be there before the first worker of the game asks for it: the ways onto the main thread.
class FrameworkRoom {
 public:
  static void Open();
};

}  // namespace game
