#pragma once

namespace game {

// What must be there before the first worker of the game asks for it: the ways onto the main thread, and the
// one who saves. Also the components that templates may name.
class FrameworkRoom {
 public:
  static void Open();
};

}  // namespace game
