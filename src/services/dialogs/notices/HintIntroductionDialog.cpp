#include "services/dialogs/notices/HintIntroductionDialog.h"

#include "base/Clock.h"
#include "state/neighbours/Reports.h"

namespace game {

void HintIntroductionDialog::Opened(engine::Vec2 target) {
  Reports::Get().Event("Hint_Inform");
  constexpr engine::Vec2 toTheBubble{192, 114};
  if (bubbleAnimator) bubbleAnimator->Owner().SetPosition(target - toTheBubble);
}

void HintIntroductionDialog::Started() { Run(ShowAndGo()); }

engine::Task<> HintIntroductionDialog::ShowAndGo() {
  if (bubbleAnimator) bubbleAnimator->Play("vfx_hint_text_popup_open");
  co_await engine::Seconds(BubbleShowTime);
  if (bubbleAnimator) bubbleAnimator->Play("vfx_hint_text_popup_close");
  co_await engine::Seconds(BubbleHideTime);
  Close();
}

}  // namespace game
