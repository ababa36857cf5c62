#pragma once
#include <optional>

#include "board/rules/Board.h"
#include "modes/level/LevelGoal.h"

namespace game {

// Finds out how few slides collect everything from a board on which no row rises.
class MoveSearch {
 public:
  // Looks at so many boards at most, and no further than so many slides.
  MoveSearch(int mostSlides, int mostBoards) : _mostSlides(mostSlides), _mostBoards(mostBoards) {}
  std::optional<int> FewestSlides(const Board& board, const LevelGoal::Items& goal) const;

 private:
  int _mostSlides, _mostBoards;
};

}  // namespace game
