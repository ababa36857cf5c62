#pragma once

namespace game {

// The stacks that the mini games with a lever begin with: three for each of four difficulties.
class StackBook {
 public:
  static void Make();  // into content/minigames/blocks
};

}  // namespace game
