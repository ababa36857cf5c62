/*
 * Places a hint bubble under a button, then opens and closes it on a timer. Opened sets the
 * position, and Started runs the timed part, which works without a button too.
 */
#include "services/dialogs/notices/HintIntroductionDialog.h"

#include <algorithm>

#include "base/Clock.h"
#include "state/neighbours/Reports.h"

namespace game {

// The bubble stays on the screen; its tail reaches the button.
void HintIntroductionDialog::Opened(const engine::Ref<engine::Object>& button) {
  Reports::Get().Event("Hint_Inform");
  if (!bubbleAnimator || !tail || !button) return;
  constexpr float margin = 24, belowButton = 200;
  engine::Object& bubble = bubbleAnimator->Owner();
  // Bubble and button may have different parents, so the target goes by way of the screen into the
  // coordinates of the bubble's parent.
  engine::Vec2 target = bubble.Parent()->FromScreen(button->ScreenPosition());
  // With a parent 1000 wide and a bubble 600 wide this is 400 / 2 - 24 = 176. A button at x 300
  // then puts the bubble at 176, and the tail makes up the other 124.
  float farthest = (bubble.Parent()->Size().x - bubble.Size().x) / 2 - margin;
  float x = std::clamp(target.x, -farthest, farthest);
  bubble.SetPosition({x, target.y - belowButton});
  tail->SetPosition({target.x - x, tail->Position().y});
}

void HintIntroductionDialog::Started() { Run(ShowAndGo()); }

engine::Task<> HintIntroductionDialog::ShowAndGo() {
  if (bubbleAnimator) bubbleAnimator->Play("vfx_hint_text_popup_open");
  co_await engine::Seconds(BubbleShowTime);
  if (bubbleAnimator) bubbleAnimator->Play("vfx_hint_text_popup_close");
  // Leaves the closing animation its time before the dialog goes.
  co_await engine::Seconds(BubbleHideTime);
  Close();
}

}  // namespace game
