#pragma once
#include "screen/guide/scripts/TutorialScript.h"

namespace game {

// For players who go on to the journey: after two slides they collect their first gems.
class EventsTutorial : public TutorialScript {
 public:
  EventsTutorial();
};

}  // namespace game
