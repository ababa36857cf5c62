#include "services/canvas/Adaptation.h"

#include "canvas/Stage.h"
#include "host/PlatformBridge.h"
#include "state/LogHelper.h"

namespace game {

float Adaptation::CoveredPixels() {
  constexpr float notchPixels = 47;
  bool hasNotch = PlatformBridge::HasNotch();
  LogHelper::LogFormat("是否为刘海屏: {}", hasNotch);
  if (!hasNotch) return 0;
  LogHelper::Log("FitNotchScreen");
  return notchPixels;
}

void Adaptation::Created() {
  if (panelRectTransform)
    panelRectTransform->place.anchorMax.y -= CoveredPixels() / engine::Stage::Pixels().y;
}

}  // namespace game
