#pragma once
#include <span>

#include "base/Answer.h"
#include "base/Ref.h"
#include "scene/Object.h"
#include "screen/effects/Effect.h"

namespace game {

class AdventureGuideEff;
class GuideEff;

// Puts the guide's pictures over the board: the slide to make, and what Kip has to say about the game.
class GuideEffects : public Effect {
 public:
  void ShowGuideStep();    // the slide that the current step waits for
  void ShowMovieStep();    // the one slide of the bronze block's demonstration
  void ShowTargetAgain();  // the player has slid elsewhere
  void HideGuideStep();    // the slide is made
  void RemoveGuideStep();  // the guide is over
  // What the player has to do in the current step ...
  void ShowAdventureStep();
  // ... and what there is to know between two steps, answered when the player has read it.
  void ShowAdventurePause(engine::Answer read);
  AdventureGuideEff* MakeBubble();  // an empty one; null when there is no place for it

 private:
  GuideEff* ShowPointer(std::span<const int> slide, bool lightsReadyRow);

  engine::Ref<engine::Object> _pointer;
};

}  // namespace game
