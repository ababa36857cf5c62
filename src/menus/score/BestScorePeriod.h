#pragma once
#include <string_view>

#include "state/records/BestScoreType.h"

namespace game {

// How the best score of a day, a week, ... is called and shown, wherever the player meets it.
struct BestScorePeriod {
  std::string_view title;   // a text: whose best it is
  std::string_view beaten;  // a text: it has been beaten
  std::string_view crown;   // a picture

  // Whether players are given these to beat; else there is only the best score of all time.
  static bool AreGoals();
  // Null for None: there is no such period.
  static const BestScorePeriod* Of(BestScoreType period);
  static BestScoreType Named(std::string_view name);  // as the score's messages write it
};

}  // namespace game
