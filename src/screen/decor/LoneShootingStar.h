#pragma once
#include "base/Fields.h"
#include "base/Random.h"
#include "canvas/Image.h"

namespace game {

// One shooting star that keeps coming back, each time from another place of the sky: the small ones are
// faint.
class LoneShootingStar : public engine::Component {
 public:
  engine::Ref<engine::Image> meteorEff;
  Fields(meteorEff)

  void Started() override { ShowMeteorEff(); }
  void ShowMeteorEff();

 private:
  engine::Random _dice{3};
};

}  // namespace game
