#pragma once

namespace game {

// For a game that takes tools out of the shed: the components that its templates may name then, and the one
// who saves the stores.
class ToolshedRoom {
 public:
  static void Open();
};

}  // namespace game
