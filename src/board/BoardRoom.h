#pragma once

namespace game {

// Brings the board into the house: it answers what the stored state below asks of the round and its guide.
// Without it every cleared cell is worth 1.
class BoardRoom {
 public:
  static void Open();
  // The tables are loaded and the board is empty: the first round may begin.
  static void LoadTables();
};

}  // namespace game
