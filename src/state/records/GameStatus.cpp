#include "state/records/GameStatus.h"

#include <algorithm>

namespace game {

void GameDataBySlide::AddSlide(bool didIt) {
  if (!didIt) {
    Count = ContinuousCount = 0;
    return;
  }
  if (Count > 0) {
    if (Count == 1) ++Times;
    ++ContinuousCount;
    Max = std::max(Max, ContinuousCount);
    ++Sum;
  }
  ++Count;
}

}  // namespace game
