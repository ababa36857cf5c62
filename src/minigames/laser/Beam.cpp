#include "minigames/laser/Beam.h"

namespace game {

using engine::Vec2;

Beam Beam::Trace(Vec2 from, Vec2 direction, const Cast& cast) {
  Beam beam{.from = from};
  std::optional<Hit> mirror = cast(from, direction);
  if (!mirror) return beam;
  beam.mirror = mirror->at;
  Vec2 normal = mirror->normal;
  Vec2 back = direction - normal * (2 * (direction.x * normal.x + direction.y * normal.y));
  constexpr float clear = 2;  // so that the mirror isn't met again
  if (std::optional<Hit> end = cast(mirror->at + back * clear, back)) beam.end = end->at;
  return beam;
}

}  // namespace game
