#pragma once
#include "scene/Component.h"

namespace engine {

// Makes a background grow until it covers its parent, whatever the phone's shape.
class Cover : public Component {
 public:
  void Shown() override { Fit(); }
  void EachFrame(double) override { Fit(); }
  void Fit();
};

}  // namespace engine
