#pragma once
#include "base/Fields.h"
#include "base/Random.h"
#include "scene/Component.h"
#include "screen/effects/EffectPool.h"

namespace game {

// Large shooting stars that cross the night sky slowly, one after the other, now and then with a second one.
class ShootingStars : public engine::Component {
 public:
  void Started() override { AddMeteor(); }
  void AddMeteor();

 private:
  void Launch(int smallest, int fastest, int slowest, bool isFollowed);

  engine::Random _dice{2};
  EffectPool _meteors{"Meteor", 2};
};

}  // namespace game
