#pragma once
#include "board/rules/Block.h"

namespace game {

// While the game shows a player how it is played, only the slide that it has asked for counts.
class GuidedSlide {
 public:
  // False: the block goes back. An expected slide leads on to the next step.
  static bool Takes(const Move& move);
};

}  // namespace game
