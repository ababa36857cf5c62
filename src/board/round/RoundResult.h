#pragma once
#include "state/records/BestScoreType.h"

namespace game {

// How a round did, beside the bests that the player had before it.
struct RoundResult {
  int score = 0, lastBest = 0;
  bool isBest = false;
  BestScoreType beaten = BestScoreType::None;  // the period whose best it was, where players are given those
};

}  // namespace game
