#include "services/canvas/Adaptation.h"

#include "canvas/Stage.h"
#include "host/PlatformBridge.h"

namespace game {

float Adaptation::CoveredPixels() {
  constexpr float notchPixels = 47;
  return PlatformBridge::HasNotch() ? notchPixels : 0;
}

void Adaptation::Created() {
  if (panelRectTransform)
    panelRectTransform->place.anchorMax.y -= CoveredPixels() / engine::Stage::Pixels().y;
}

}  // namespace game
