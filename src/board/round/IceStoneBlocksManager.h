#pragma once
#include <vector>

#include "app/Singleton.h"
#include "base/Task.h"

namespace game {

// Between two slides blocks may freeze or turn to stone. The first time for each, and for the first bronze
// block, a tip explains it. The player may slide on meanwhile.
class IceStoneBlocksManager : public Singleton<IceStoneBlocksManager> {
 public:
  engine::Task<> GenerateIceStoneBlocks();
  engine::Task<> GenerateIceBlocks(std::vector<int> cells);  // which a journey level has frozen

 private:
  engine::Task<> ShowSplitTip();
  engine::Task<> ShowIce(std::vector<int> cells);
  engine::Task<> ShowStone(std::vector<int> cells);
};

}  // namespace game
