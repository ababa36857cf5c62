#pragma once
#include <vector>

#include "base/Answer.h"
#include "screen/effects/BlockEffect.h"

namespace game {

// What a new level could give: lights fly from its banner to blocks of the board, and one to a gold block,
// and burst over them.
class LevelReward : public BlockEffect {
 public:
  static constexpr int noGold = -1;
  void Show(const std::vector<int>& cells, int gold, engine::Answer done);

 private:
  void SendLight(int cell);
};

}  // namespace game
