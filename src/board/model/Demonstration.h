#pragma once
#include "state/store/StoredValue.h"

namespace game {

// Once in a player's life the game shows what bronze does: the board is cleared down to two rows, prepared
// ones rise, and a single slide clears several of them. Until the player has made it, no other rows come.
// From then on there are special blocks, and before long the first gold.
class Demonstration {
 public:
  static Demonstration& Current();

  // From its beginning on. It is remembered when the player has made the slide; until then it belongs to the
  // saved round, and goes on with it.
  bool WasShown() const { return isRunning || _wasShown == 1; }
  void MarkShown() { _wasShown.Set(1); }
  bool HasGoldFollowed() const { return _hasGoldFollowed == 1; }
  void MarkGoldFollowed() {
    if (!HasGoldFollowed()) _hasGoldFollowed.Set(1);
  }

  void Begin();
  void LayRows();  // those that wait below the board have been used up
  void End();      // by the player's slide, or when another round comes onto the board
  bool isRunning = false;

  bool HoldsRow() const { return _holdsRow; }  // the one that waits stays until the board is ready
  // The prepared rows that are still to come, by their places. -1: none.
  static constexpr int rows = 5;
  int TakeRow() { return _rowsLeft > 0 ? rows - _rowsLeft-- : -1; }

 private:
  StoredValue<int> _wasShown{"IS_MOVIE_MODE_SHOWED", 0, Belongs::ToMainGame};
  StoredValue<int> _hasGoldFollowed{"IS_SPECIAL_GOLD_SHOWED_AFTER_MOVIE", 0, Belongs::ToMainGame};
  bool _holdsRow = false;
  int _rowsLeft = 0;
};

}  // namespace game
