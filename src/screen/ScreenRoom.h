#pragma once

namespace game {

// Brings the board's screen into the house: from now on scenes and templates can name its components.
class ScreenRoom {
 public:
  static void Open();
};

}  // namespace game
