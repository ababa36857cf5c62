#pragma once
#include <string_view>

#include "state/store/StoredValue.h"

namespace game {

// A number that a player's slides add to, all his life. Whoever ends the game in the middle of a slide comes
// back to the board as it was before, and makes the slide again. So what a slide has added is stored with the
// board that it leads to, and never before.
class LifeTotal {
 public:
  constexpr explicit LifeTotal(std::string_view key) : _key(key) {}

  int Get() const;
  void Add(int more = 1) const;
  void BeginAnew() const;  // from 0, for good

  static void Store();     // the slide is over, and the round is being saved
  static void TakeBack();  // the board was left before that

 private:
  std::string_view _key;
};

}  // namespace game
