#pragma once
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"

namespace game {

// Whether and when the player was asked to rate the game, and what has happened since.
struct RateData {
  bool rate = false;           // has rated: never asked again
  int count = 0;               // how often asked
  std::vector<int> showRound;  // after how many rounds each time
  engine::DateTime lastShowTime, firstLoadTime, loginDayTime;
  std::vector<engine::DateTime> showTimeList;
  int dayRound = 0;  // rounds, laughs and new bests of the day, or since the last time
  int daylaugh = 0;
  int newbest = 0;
  bool isEvaluate = false;  // the rating has been reported
  int CloseTimes = 0;
  int ShouldSkipAdTimes = 0;  // rounds that end without an ad, to leave a good mood before asking

  Fields(rate, count, showRound, lastShowTime, firstLoadTime, loginDayTime, showTimeList, dayRound, daylaugh,
         newbest, isEvaluate, CloseTimes, ShouldSkipAdTimes)
};

}  // namespace game
