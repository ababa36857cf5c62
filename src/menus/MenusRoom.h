#pragma once

namespace game {

// Brings the screens around the board into the house: it makes their components known to the templates.
class MenusRoom {
 public:
  static void Open();
};

}  // namespace game
