#pragma once
#include <span>

#include "board/rules/Board.h"

namespace game {

// Players who play by themselves, to see whether the game is fun and fair.
class AutoPlayer {
 public:
  enum class Kind {
    Blind,       // pushes anything
    Careless,    // takes a clear when there is one in sight, else pushes anything
    Careful,     // looks where everything will lie when the slide is over
    ThinksAhead  // and what can be done when the next row has risen
  };
  // The slide that such a player makes; `next` is the row that waits below the board. In a level with a goal
  // he also wants to clear what is to be collected.
  static Move Choose(Kind kind, const Board& board, const Row& next,
                     std::span<const SpecialKind> wanted = {});
  // The same on the board that is played, by somebody who sees only what the screen shows of it and of the
  // row that waits. No columns when nothing can be pushed.
  static Move ChooseInSight(Kind kind, std::span<const SpecialKind> wanted = {});
};

}  // namespace game
