#pragma once
#include <cstdint>

#include "base/DateTime.h"

namespace game {

// The days on which the player plays. A day begins for the player with its first round, or with the game's
// start.
class LoginDays {
 public:
  static bool IsLoginToday();  // today has begun
  static int LoginDayNum();    // whole days since the first one; -1 before it
  static int64_t FirstLoginTime();
  static engine::DateTime LastLoginDay();  // long ago for somebody new

  static int ActiveDay();  // days played
  static int Sessions();
  static void AddSessionCount();

  // --- today ---
  static int LoginDayRound();
  static void AddLoginDayRound();
  static void AddLoginDayStep(int slides);
  static int LoginDayAverageStep();  // slides a round
  static int LoginDayBest();
  static void UpdateLoginDayBest(int score);

 protected:
  static void LoadLogin();
  static void CountToday();  // unless it has begun
};

}  // namespace game
