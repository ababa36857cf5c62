#pragma once
#include "base/Fields.h"
#include "scene/Object.h"

namespace game {

// Keeps the top of a panel clear of a camera that sits in the screen.
class Adaptation : public engine::Component {
 public:
  engine::Ref<engine::Object> panelRectTransform;
  Fields(panelRectTransform)
  void Created() override;

  // How much of the screen's upper edge can't be used.
  static float CoveredPixels();
};

}  // namespace game
