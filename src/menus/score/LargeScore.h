#pragma once
#include <functional>

#include "motion/Tween.h"

namespace game {

// The large number that celebrates a round's result, or the best one of all.
class LargeScore {
 public:
  static float FontSizeFor(int score);  // longer ones need more room
  static bool IsHigh(int score);        // it gets more stars
  // From 0 up, with a ticking.
  static engine::Tween CountUp(engine::Object& owner, int score, std::function<void(int)> show);
};

}  // namespace game
