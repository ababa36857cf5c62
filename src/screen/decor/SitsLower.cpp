#include "screen/decor/SitsLower.h"

#include <algorithm>

#include "canvas/Canvas.h"
#include "scene/Object.h"
#include "services/canvas/Adaptation.h"

namespace game {

void SitsLower::Created() { _coveredPixels = Adaptation::CoveredPixels(); }

void SitsLower::Fit() {
  constexpr float tallest = 2520, aboveHeader = 28;  // where the canvas is as high as it is designed for
  auto canvas = Owner().GetAbove<engine::Canvas>();
  if (!canvas) return;
  float height = canvas->Size().y, spare = std::max(height - canvas->reference.y, 0.f);
  float towardsThumb = std::min(spare / (tallest - canvas->reference.y), 1.f) * by;
  float belowCamera = _coveredPixels / canvas->PixelsPerUnit() - aboveHeader - spare / 2;
  float share = std::max(towardsThumb, belowCamera) / height;
  Owner().place.anchorMin.y = -share;
  Owner().place.anchorMax.y = 1 - share;
}

}  // namespace game
