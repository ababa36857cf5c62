#pragma once
#include <string_view>

namespace game {

// The levels of the game in depth, as level maps: 64 rows each, more than anybody needs in a minute. The
// highest row rises first. Auto players clear the 12 rows that are asked for in about 18, 21 and 28 slides;
// in the last level half of them run out of room before.
class DepthLevels {
 public:
  static std::string_view Of(int difficulty);  // 1 to 4
};

}  // namespace game
