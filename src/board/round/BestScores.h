#pragma once
#include "host/topics/RemoteRecord.h"
#include "state/neighbours/RoundRules.h"

namespace game {

// Players may be given the bests of the day, the week ... to beat. Read anew for each round.
BestScoreRules ReadBestScores(const Topic& topic);
inline RemoteRecord<BestScoreRules> bestScores{"topic-8oxtzugdc", &ReadBestScores};

}  // namespace game
