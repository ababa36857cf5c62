#pragma once
#include <string_view>

#include "base/Task.h"

namespace game {

// What others want to know about the loop that is played, whichever it is.
class RoundNow {
 public:
  static bool UserCanMove();
  // And nothing lies over the board, nor does he hold a block: whatever opens or speaks there a moment after
  // its cause waits for this.
  static bool IsBoardFree();
  // For a tap that came while blocks were still moving: calls `then` as soon as they rest, or never when that
  // takes too long or something else has opened.
  static engine::Task<> AtRest(std::function<void()> then);
  static bool IsUsingTool(std::string_view toolName = "");  // any tool, or this one
  static bool IsIdle();
  static bool IsLost();  // the main game's round; true in every other mode
};

}  // namespace game
