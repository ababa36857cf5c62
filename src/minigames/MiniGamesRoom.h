#pragma once

namespace game {

// Brings the mini games into the house: their boards, their characters and the pages that lead to them.
class MiniGamesRoom {
 public:
  static void Open();
};

}  // namespace game
