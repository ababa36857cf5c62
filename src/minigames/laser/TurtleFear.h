#pragma once

namespace game {

// What the turtle feels, by how far the lever throws the light at his wall.
enum class TurtleFear { Little, Great, Burns };

// The lever's angle is in degrees, 0 to 360.
constexpr TurtleFear FearAt(float lever) {
  constexpr float great = 20, burns = 33, upright = 90;
  if (lever >= upright) return TurtleFear::Little;
  if (lever > burns) return TurtleFear::Burns;
  return lever > great ? TurtleFear::Great : TurtleFear::Little;
}

}  // namespace game
