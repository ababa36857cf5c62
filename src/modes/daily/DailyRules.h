#pragma once
#include <string>
#include <vector>

#include "host/topics/RemoteRecord.h"

namespace game {

// When the daily challenge opens, and the first levels of somebody new.
struct DailyRules {
  // For so many first days.
  struct FirstDays {
    int count = 0;
    std::vector<int> levels;
    std::vector<std::vector<int>> rhythms;  // difficulty scripts, one after the other
    Fields(As(count, "fixed_level_num"), As(levels, "fixed_level"), As(rhythms, "fuuu_rhythm_list"))
  };
  std::string state = "off";
  int rounds = 10, bestScore = 15000;  // that the player needs
  std::string hasEarlierDays = "off";  // they can still be played
  FirstDays firstDays;
  int group = 0;  // of the experiment with all this
  Fields(state, rounds, bestScore, hasEarlierDays, firstDays, group)

  bool IsOn() const { return state == "on"; }
  static DailyRules Read(const Topic& topic);
};
inline RemoteRecord<DailyRules> dailyRules{"topic-8kiwr54pb", Renewed::AtOnce};

}  // namespace game
