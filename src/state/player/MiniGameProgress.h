#pragma once
#include <string_view>

namespace game {

// How far the player has come on the way to the next mini game: the rows cleared in the main game.
class MiniGameProgress {
 public:
  static void AddClearedRows(int rows);
  static int Rows();
  static int RowsSinceUnlock();
  static void GameUnlocked();  // the way to the next one begins
  // Counted in another unit, the way begins anew.
  static void CountIn(std::string_view unit);
};

}  // namespace game
