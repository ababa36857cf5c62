/*
 * Shows a short text in a bubble fitted to it and closes after the given seconds. Opened starts
 * DelayClose before it looks at the parent, so a bubble without one goes away too.
 */
#include "services/dialogs/notices/Hover.h"

#include <algorithm>

#include "base/Clock.h"
#include "motion/Animator.h"

namespace game {

void Hover::Opened(std::string_view text, int seconds, engine::Object* parent) {
  if (tmp) {
    constexpr float margin = 130, narrowest = 260;
    tmp->Say(text);
    // The present width is the upper limit. In a bubble 600 wide, a text of 200 gives 330 and a
    // text of 50 gives the minimum, 260.
    Owner().SetSize({std::clamp(tmp->TextSize().x + margin, narrowest, Owner().Size().x), Owner().Size().y});
  }
  Run(DelayClose(seconds));
  if (!parent) return;
  Owner().MoveTo(parent);
  Owner().SetPosition({0, 0});
}

engine::Task<> Hover::DelayClose(int seconds) {
  co_await engine::Seconds(seconds);
  if (auto animator = Owner().Get<engine::Animator>()) animator->Play("Toast_Hide");
  // Time for the hide animation before Close.
  co_await engine::Seconds(0.15);
  Close();
}

}  // namespace game
