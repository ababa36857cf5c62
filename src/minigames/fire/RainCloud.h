#pragma once
#include <functional>

#include "base/Fields.h"
#include "motion/Skeleton.h"

namespace game {

// It comes when the time is up: the sky darkens, and it rains until the fire gives in.
// Then the sky clears.
class RainCloud : public engine::Component {
 public:
  engine::Ref<engine::Skeleton> cloud;
  engine::Ref<engine::Object> dusk;
  Fields(cloud, dusk)

  void Appear(std::function<void()> hasRained);
};

}  // namespace game
