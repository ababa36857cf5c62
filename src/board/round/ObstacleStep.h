#pragma once
#include <vector>

#include "base/Task.h"

namespace game {

class RoundSteps;

// Between two slides blocks may freeze or turn to stone. The first time for each, and for the first bronze
// block, a tip explains it. The player may slide on meanwhile.
class ObstacleStep {
 public:
  static engine::Task<> Place(const RoundSteps& steps);
  static engine::Task<> ShowFrozen(std::vector<int> cells);  // which a journey level has frozen

 private:
  static engine::Task<> ShowSplitTip();
  static engine::Task<> ShowIce(std::vector<int> cells);
  static engine::Task<> ShowStone(std::vector<int> cells);
};

}  // namespace game
