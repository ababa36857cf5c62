#pragma once
#include "screen/guide/scripts/TutorialScript.h"

namespace game {

// Three slides without words.
class DefaultTutorial : public TutorialScript {
 public:
  DefaultTutorial();
};

}  // namespace game
