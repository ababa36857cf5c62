#pragma once
#include "base/Fields.h"
#include "canvas/Label.h"
#include "scene/Component.h"

namespace OVF {

// Tells testers how many frames a second they see.
class FPSShow : public engine::Component {
 public:
  engine::Ref<engine::Label> fpsText;
  int fpsTarget = 0;            // above 10: the game shows no more than that
  float updateInterval = 0.5f;  // seconds
  Fields(fpsText, fpsTarget, updateInterval)

  void Started() override;
  void EachFrame(double) override;

 private:
  double _fps = 0, _lastInterval = 0;
  int _frames = 0;
};

}  // namespace OVF
