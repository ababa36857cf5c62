#pragma once
#include <vector>

namespace game {

// The levels of all journeys, and the boards with few moves between them.
class JourneyBook {
 public:
  // Into content/journeys: this journey's, or those of all (0). With a list only these levels are made again,
  // counted from 1, and all others stay as they are: players may be in the midst of them.
  static void Make(int only, const std::vector<int>& levels = {});
  static void MakeSlidle();
};

}  // namespace game
