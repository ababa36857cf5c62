#pragma once
#include <functional>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"
#include "state/records/BestScoreType.h"

namespace game {

// Before a round: which best score is within reach this time. Its crown then flies to its place above the
// board, and the round begins.
class BestScoreTargetDialog : public NamedDialog {
 public:
  engine::Ref<engine::Label> titleText, scoreText;
  engine::Ref<engine::Object> canvasGroup;  // what fades while the crown flies
  engine::Ref<engine::Image> crown;
  float displayTime = 2, flyTime = 0.5f, disappearTime = 1;
  Fields(titleText, scoreText, canvasGroup, crown, displayTime, flyTime, disappearTime)

  void Opened(BestScoreType type, int score, std::function<void()> closed);

 private:
  void FlyCrown();
  std::function<void()> _closeCb;
};

}  // namespace game
