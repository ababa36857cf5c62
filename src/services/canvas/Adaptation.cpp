#include "services/canvas/Adaptation.h"

#include "canvas/Stage.h"
#include "host/PlatformBridge.h"

namespace game {

void Adaptation::Created() {
  constexpr float notchPixels = 47;
  if (panelRectTransform && PlatformBridge::HasNotch())
    panelRectTransform->place.anchorMax.y -= notchPixels / engine::Stage::Pixels().y;
}

}  // namespace game
