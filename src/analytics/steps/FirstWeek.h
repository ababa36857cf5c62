#pragma once

namespace game {

// How a player takes to the game in his first seven days: on how many of them he played, whether he missed
// one, and how long his rounds were. Whoever brought him here is told once of each.
class FirstWeek {
 public:
  static void DayBegan();
  static void RoundOver(float seconds);
};

}  // namespace game
