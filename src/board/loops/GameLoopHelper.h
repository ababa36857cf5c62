#pragma once
#include <string_view>

namespace game {

// What others want to know about the loop that is played, whichever it is.
class GameLoopHelper {
 public:
  static bool UserCanMove();
  static bool IsUsingTool(std::string_view toolName = "");  // any tool, or this one
  static bool RecordCanPlay();
};

}  // namespace game
