#pragma once
#include "base/DateTime.h"
#include "base/Fields.h"
#include "state/records/BestScoreType.h"

namespace game {

// The best that the player is after; None while there is none.
struct BestGoal {
  BestScoreType period = BestScoreType::None;
  int score = 0;
};

// The player's best within one period: today, this week, ... or ever.
struct ScoreInfo {
  BestScoreType CurBestScoreType = BestScoreType::None;
  int PrevBestScore = 0;  // which the current one has beaten
  int CurBestScore = 0;   // 0: no round yet
  engine::DateTime PrevBeatDate, CurBeatDate;
  int RecordBreakingCount = 0;
  int LastRecordBreakingGameCount = 0;  // how many rounds the player had played then

  Fields(CurBestScoreType, PrevBestScore, CurBestScore, PrevBeatDate, CurBeatDate, RecordBreakingCount,
         LastRecordBreakingGameCount)
};

}  // namespace game
