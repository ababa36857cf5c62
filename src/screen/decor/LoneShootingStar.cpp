#include "screen/decor/LoneShootingStar.h"

#include <cmath>

#include "canvas/Canvas.h"
#include "motion/Tween.h"
#include "scene/Object.h"

namespace game {

using namespace engine;

void LoneShootingStar::ShowMeteorEff() {
  auto canvas = Owner().GetAbove<Canvas>();
  if (!meteorEff || !canvas) return;
  constexpr float outside = 100;
  auto draw = [&](float low, float high) { return static_cast<float>(_dice.Real(low, high)); };
  Object& meteor = meteorEff->Owner();
  Vec2 sky = canvas->Size();

  float size = draw(0.2f, 1);
  meteor.place.scale = {size, size};
  constexpr float small = 0.6f;
  float faintest = size < small ? 0.2f : 0.5f;
  meteorEff->color.a = draw(faintest, faintest + 0.3f);

  bool fromTop = _dice.Int(1, 2) == 1;
  Vec2 from = fromTop ? Vec2{outside + draw(-sky.x / 4, sky.x / 2), sky.y / 2 + outside}
                      : Vec2{sky.x / 2 + outside, outside + draw(-sky.y / 4, sky.y / 2)};
  float way = from.x + sky.x / 2 + outside, speed = draw(100, 300);
  meteor.SetPosition(from);
  Start(Tween::Move(meteor, from - Vec2{way, way}, std::abs(way) / speed).With(Ease::Linear).Then([this] {
    ShowMeteorEff();
  }));
}

}  // namespace game
