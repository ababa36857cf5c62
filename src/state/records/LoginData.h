#pragma once
#include <cstdint>
#include <vector>

#include "base/Fields.h"

namespace game {

// The days on which the player came. Times are milliseconds since 1970 on the player's own clock.
struct LoginData {
  int64_t _firstDateTime = 0;  // midnight before the first round ever
  int dayNum = -1;             // whole days since then; -1: never played
  int64_t dayTimeStamp = 0;    // when the current day began for the player
  int dayBestScore = 0;
  int dayRound = 0;             // rounds finished today
  std::vector<int> dayStepArr;  // how many slides each of them took

  Fields(_firstDateTime, dayNum, dayTimeStamp, dayBestScore, dayRound, dayStepArr)
};

}  // namespace game
