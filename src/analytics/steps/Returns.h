#pragma once
#include <cstdint>

namespace game {

// When the player opened the game for the first time, and whether he came back one day and three days later.
// Whoever brought him here is told of that, but not before the player has agreed; until then the days wait.
class Returns {
 public:
  static void NoteFirstOpen();
  static int64_t MillisSinceFirstOpen();  // 0 until it has been noted
  static void Check();
};

}  // namespace game
