#include "state/records/RoundStatus.h"

#include <algorithm>

namespace game {

void SlideStreaks::AddSlide(bool didIt) {
  if (!didIt) {
    running = length = 0;
    return;
  }
  if (running > 0) {
    if (running == 1) ++count;
    ++length;
    longest = std::max(longest, length);
    ++prolonging;
  }
  ++running;
}

}  // namespace game
