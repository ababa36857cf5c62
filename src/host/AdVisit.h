#pragma once
#include <cstdint>
#include <optional>

namespace game {

// The player has clicked an ad and looks at what it leads to, outside of the game. Times are in milliseconds.
class AdVisit {
 public:
  static void Begin(int64_t clicked);
  static void End(int64_t returned);  // the first return counts
  // How long it was, once; none when there was no visit, or the player hasn't come back.
  static std::optional<int64_t> Take();
};

}  // namespace game
