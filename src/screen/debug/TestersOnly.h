#pragma once
#include "scene/Component.h"

namespace game {

// What lies below it is for testers: only debug builds show it.
class TestersOnly : public engine::Component {
 public:
  void Created() override;
};

}  // namespace game
