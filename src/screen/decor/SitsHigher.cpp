#include "screen/decor/SitsHigher.h"

#include <algorithm>

#include "canvas/Canvas.h"
#include "scene/Object.h"

namespace game {

void SitsHigher::Fit() {
  constexpr float tallest = 2520;
  auto canvas = Owner().GetAbove<engine::Canvas>();
  if (!canvas) return;
  float height = canvas->Size().y, usual = canvas->reference.y;
  float share = std::clamp((height - usual) / (tallest - usual), 0.f, 1.f) * by / height;
  Owner().place.anchorMin.y = share;
  Owner().place.anchorMax.y = 1 + share;
}

}  // namespace game
