#pragma once
#include "base/Answer.h"
#include "scene/Component.h"

namespace game {

class GuideEffects;

// Leads a new player through the first round. Whenever the board has come to rest it shows the slide to make
// next; when the last lesson is done it clears up and the real game goes on. Sits beside the board's view.
class BoardGuide : public engine::Component {
 public:
  void Started() override;

 private:
  void CheckGuideStatus();
  void ShowStep();
  void ShowGuidePauseStep(engine::Answer goOn);
  engine::Task<> ShowPauseGuide();
  GuideEffects& Effects() const;
  void ShowTopBar(bool isShown);

  bool _leads = false;
};

}  // namespace game
