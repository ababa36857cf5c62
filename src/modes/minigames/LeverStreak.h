#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "board/content/MiniGameData.h"

namespace game {

// Makes a running round with a lever harder for who is doing well, and easier for who isn't. A table tells by
// how much; which one it is depends on the level and on how often the player has lost there.
class LeverStreak {
 public:
  // The name of the mode begins the names of its tables.
  void Begin(std::string_view mode, int level, int levelCount, int losses);
  // After so many tenths of the time: how much of the character's way or strength is gone, from 0 to 1, and
  // the rows from the goal up to the top of the stack.
  void Note(float spent, float rows, int tenths);

  // What the sinking speed and the share of special blocks are multiplied with.
  float OfSpeed() const { return _speed > 0 ? _speed : 1; }
  float OfSpecials() const { return _specials > 0 ? _specials : 1; }

 private:
  std::vector<MiniGameFuuData> _table;
  float _speed = 1, _specials = 1;
};

}  // namespace game
