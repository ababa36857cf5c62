#pragma once

namespace engine {

// Something covers the whole game, and the player looks at that: for as long as this lives the frames' time
// stands still, also what runs unscaled. Frames and the calendar go on.
class Standstill {
 public:
  Standstill();
  ~Standstill();
  Standstill(const Standstill&) = delete;
  static bool Holds();
};

}  // namespace engine
