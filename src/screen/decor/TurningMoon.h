#pragma once
#include "base/Fields.h"
#include "scene/Component.h"

namespace game {

// A moon that turns, so slowly that one hardly sees it.
class TurningMoon : public engine::Component {
 public:
  engine::Ref<engine::Object> moon;
  Fields(moon)
  void Started() override;
};

}  // namespace game
