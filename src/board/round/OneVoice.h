#pragma once
#include <string_view>

namespace game {

// A block has to be explained now: bubbles that are still on the screen go.
struct BlockSpeaks {
  static constexpr std::string_view event = "BlockSpeaks";
};

// One voice at a time. Whatever explains itself to the player asks here first: the switch for hints, the
// first chest, a new mode, a question. In each round one of them may; the others ask again in a later one, so
// none is lost. Only a block that needs a word when it comes doesn't wait.
class OneVoice {
 public:
  static bool TakeTurn();   // false: something has explained itself in this round
  static void Interrupt();  // by a block; it takes the round's turn, if that is still there
};

}  // namespace game
