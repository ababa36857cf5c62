#pragma once
#include <functional>
#include <vector>

#include "modes/level/LevelGoal.h"

namespace game {

// Decides what the next block carries. All kinds that the level asks for lie in it equally often and come
// like shuffled cards, so that none is missing for long.
class GoalDeck {
 public:
  void Clear() { _cards.clear(); }
  // Plain when no kind is needed any more.
  SpecialKind Draw(const LevelGoal::Items& items, const std::function<bool(SpecialKind)>& isNeeded);

 private:
  std::vector<SpecialKind> _cards;
};

}  // namespace game
