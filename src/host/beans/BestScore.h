#pragma once
#include <string>

#include "base/Fields.h"

namespace game {

// The goal shown at the start of a round: the next best score within reach.
struct BestScoreStrategy {
  bool Switch = false;
  int caseId = 0;
  double max_gap_to_target = 0;
  std::string roundstart_banner_show_place;
  Fields(Switch, caseId, max_gap_to_target, roundstart_banner_show_place)
};

}  // namespace game
