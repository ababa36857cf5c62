#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "base/Vec.h"

namespace engine {

// A finger on the screen, or the mouse with its button down.
struct Finger {
  enum class Phase { Down, Moves, Rests, Up, Cancelled };
  int number = 0;  // the smallest free one; 0 is the first finger
  Phase phase = Phase::Down;
  Vec2 at, start;    // screen pixels from the lower left
  double since = 0;  // when it came down, in unscaled time
};

// The fingers of this frame. They are latched when it begins, so everybody sees the same; a finger that went
// down and up again between two frames is seen down in one and up in the next.
class Touches {
 public:
  static std::span<const Finger> Now();

  // From the window, or from a script that plays. `id` is the system's own.
  static void Down(int64_t id, Vec2 at);
  static void Move(int64_t id, Vec2 at);
  static void Up(int64_t id, Vec2 at);
  static void CancelAll();
  static void Latch();  // by the frame loop
  static void Reset();
};

}  // namespace engine
