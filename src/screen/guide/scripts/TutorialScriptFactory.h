#pragma once
#include "screen/guide/scripts/TutorialScript.h"

namespace game {

// Which of the four scripts a new player gets. The remote configuration decides it once, when the first round
// begins.
class TutorialScriptFactory {
 public:
  static TutorialScript& GetScript();
  static void Open();  // from now on the board's first rows come from the script
};

}  // namespace game
