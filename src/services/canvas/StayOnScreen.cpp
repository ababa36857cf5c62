#include "services/canvas/StayOnScreen.h"

#include <algorithm>

#include "canvas/Stage.h"

namespace game {

using engine::Box;
using engine::Vec2;

Box StayOnScreen::OnScreen() const {
  engine::Transform at = Owner().ToScreen();
  Box box = Owner().Rect();
  Vec2 min = at * box.min;
  return {min, at * box.Max() - min};
}

void StayOnScreen::AfterFrame() {
  Vec2 screen = engine::Stage::Pixels(), most = screen * screenFactor;
  Box box = OnScreen();
  float shrink = std::min(1.f, most.x / box.size.x) * std::min(1.f, most.y / box.size.y);
  if (shrink < 1) {
    Owner().place.scale = Owner().place.scale * shrink;
    box = OnScreen();
  }
  Vec2 margin = (screen - most) / 2, end = screen - margin;
  Vec2 inside{std::clamp(box.min.x, margin.x, std::max(margin.x, end.x - box.size.x)),
              std::clamp(box.min.y, margin.y, std::max(margin.y, end.y - box.size.y))};
  if (inside != box.min) Owner().SetScreenPosition(Owner().ScreenPosition() + inside - box.min);
}

}  // namespace game
