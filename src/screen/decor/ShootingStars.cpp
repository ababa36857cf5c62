#include "screen/decor/ShootingStars.h"

#include "canvas/Canvas.h"
#include "motion/Tween.h"
#include "scene/Object.h"

namespace game {

using namespace engine;

void ShootingStars::AddMeteor() {
  Launch(75, 35, 50, true);
  constexpr int alone = 8;  // of 0 to 10
  if (_dice.Int(0, 10) >= alone) Launch(50, 20, 30, false);
}

// Sizes in percent of twice its own, times in seconds.
void ShootingStars::Launch(int smallest, int fastest, int slowest, bool isFollowed) {
  Vec2 half = Owner().Size() / 2;
  auto within = [&](float reach) { return static_cast<float>(_dice.Real(-reach, reach)); };
  Object* meteor = _meteors.Take(Owner(), {within(half.x), within(half.y)});
  if (!meteor) return;
  float scale = 2 * static_cast<float>(_dice.Int(smallest, 100)) / 100;
  meteor->place.scale = {scale, scale};
  auto canvas = Owner().GetAbove<Canvas>();
  float way = 2 * (canvas ? canvas->Size().x : Owner().Size().x);
  auto seconds = static_cast<float>(_dice.Int(fastest, slowest));
  Start(Tween::Move(*meteor, {way, -way}, seconds).By().With(Ease::Linear).Then([this, meteor, isFollowed] {
    _meteors.Put(meteor);
    if (isFollowed) AddMeteor();
  }));
}

}  // namespace game
