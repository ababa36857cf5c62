#include "minigames/glass/GlassShards.h"

#include <algorithm>
#include <cmath>

#include "draw/Painter.h"

namespace game {

using namespace engine;

namespace {

constexpr float gravity = -15;               // cells a second, each second
constexpr float bounce = 0.34f, rub = 0.7f;  // what is left of the speed
constexpr float restingSpeed = 1.2f;
constexpr size_t most = 200;
constexpr float outOfSight = -5;  // below the board

}  // namespace

void GlassShards::Burst(Box block, Color color) {
  auto among = [this](double low, double high) { return static_cast<float>(_dice.Real(low, high)); };
  auto pieces = static_cast<int>(std::lround(block.size.x * static_cast<float>(perCell)));
  for (int i = 0; i < pieces && _shards.size() < most; ++i) {
    float x = (static_cast<float>(i) + 0.5f) / static_cast<float>(pieces);
    Vec2 from = block.min + block.size * Vec2{x, among(0.15, 0.9)};
    float aside = (x - 0.5f) * 2;
    Vec3 axis{among(-1, 1), among(-1, 1), among(-0.5, 0.5)};
    axis = axis * (1 / std::max(axis.Length(), 0.01f));
    _shards.push_back({.at = {from.x, from.y, among(-0.5, 0.1)},
                       .speed = {aside + among(-1.6, 1.6), among(0.5, 5.5), among(1.5, 4.5)},
                       .axis = axis,
                       .angle = among(0, 6),
                       .spin = among(-9, 9),
                       .size = among(0.07, 0.19),
                       .color = color,
                       .shelf = block.min.y,
                       .left = 4 + 0.25f * block.min.y,
                       .shelfLeft = shelfSeconds + among(-0.35, 0)});
  }
}

void GlassShards::Move(Shard& shard, float seconds) const {
  shard.left -= seconds;
  shard.shelfLeft -= seconds;
  shard.speed.y += gravity * seconds;
  shard.at += shard.speed * seconds;
  shard.angle += shard.spin * seconds;
  float ground = shard.shelf + shard.size * 0.6f;
  if (shard.shelfLeft <= 0 || shard.at.y > ground || shard.speed.y > 0) return;
  shard.at.y = ground;
  bool rests = shard.speed.y > -restingSpeed;
  shard.speed = {shard.speed.x * rub, rests ? 0 : shard.speed.y * -bounce, shard.speed.z * rub};
  shard.spin *= rests ? 0.6f : rub;
}

void GlassShards::EachFrame(double seconds) {
  for (Shard& shard : _shards) Move(shard, static_cast<float>(seconds));
  std::erase_if(_shards, [](const Shard& shard) { return shard.left <= 0 || shard.at.y < outOfSight; });
}

void GlassShards::Draw(Painter& painter, const Transform& at, float alpha) {
  for (const Shard& shard : _shards)
    painter.Solid(at, {.form = Form::Shard,
                       .look = "shard",
                       .middle = shard.at,
                       .reach = {shard.size, shard.size * 0.8f, shard.size * 0.6f},
                       .turn = Turn::About(shard.axis, shard.angle),
                       .color = shard.color.WithAlpha(alpha)});
}

}  // namespace game
