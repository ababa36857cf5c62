#pragma once
#include "motion/Animator.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// Shows a player once where hints are switched on: a bubble below the button that leads there. It leaves by
// itself.
class HintIntroductionDialog : public NamedDialog {
 public:
  engine::Ref<engine::Animator> bubbleAnimator;
  engine::Ref<engine::Object> tail;
  Fields(content, isNeedShowAnim, animType, bubbleAnimator, tail)

  static constexpr bool staysWhenOpenedAgain = true;

  void Opened(const engine::Ref<engine::Object>& button);
  void Started() override;

 private:
  static constexpr double BubbleShowTime = 5, BubbleHideTime = 1;
  engine::Task<> ShowAndGo();
};

}  // namespace game
