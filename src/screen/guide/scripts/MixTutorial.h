#pragma once
#include "board/round/GuidePlan.h"
#include "screen/guide/scripts/TutorialScript.h"

namespace game {

// The remote configuration chooses the lessons and their order; Kip says in a few words what each is about.
class MixTutorial : public TutorialScript {
 public:
  explicit MixTutorial(std::span<const GuidePlan::Scene> scenes);
  bool NeedsIdleDelay() const override;
};

}  // namespace game
