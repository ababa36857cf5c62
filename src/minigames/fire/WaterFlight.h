#pragma once
#include <functional>

#include "app/pools/ObjectPool.h"
#include "base/Fields.h"

namespace game {

// The water of cleared blocks flies to the hydrant. Sits where it arrives.
class WaterFlight : public engine::Component {
 public:
  engine::Ref<engine::Object> flash;
  Fields(flash)

  void Created() override;
  // From a place on the screen. `landed` is called with each, and told whether more is in the air.
  using Landed = std::function<void(bool isMoreToCome)>;
  void Begin(engine::Vec2 from, Landed landed);

 private:
  void Land(engine::Object& water, const Landed& landed);

  ObjectPool _waters;
  int _inAir = 0;
};

}  // namespace game
