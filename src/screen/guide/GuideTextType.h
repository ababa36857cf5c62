#pragma once

namespace game {

// Where Kip's bubble stands and what it points at: over the stack with a tail down to it, over the stack
// without one, below the board's upper edge, below the score, or over the board.
enum class GuideTextType { Bottom, Center, Above, Top, Tools };

}  // namespace game
