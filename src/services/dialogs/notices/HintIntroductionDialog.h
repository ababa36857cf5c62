#pragma once
#include "motion/Animator.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// Shows a player once where hints are switched on: a bubble that points at the top bar and leaves by itself.
class HintIntroductionDialog : public NamedDialog {
 public:
  engine::Ref<engine::Animator> bubbleAnimator;
  Fields(content, isNeedShowAnim, animType, bubbleAnimator)

  static constexpr bool staysWhenOpenedAgain = true;

  void Opened(engine::Vec2 target);
  void Started() override;

 private:
  static constexpr double BubbleShowTime = 5, BubbleHideTime = 1;
  engine::Task<> ShowAndGo();
};

}  // namespace game
