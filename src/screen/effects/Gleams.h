#pragma once
#include <vector>

#include "base/Answer.h"
#include "base/Task.h"
#include "board/Requests.h"
#include "screen/effects/BlockEffect.h"
#include "screen/effects/EffectPool.h"

namespace game {

// Light that sweeps over blocks worth looking at: special ones when they come and now and then afterwards,
// and those that carry the last thing a level asks for.
class Gleams : public BlockEffect {
 public:
  void Started() override { Run(GleamNowAndThen()); }
  void Show(const AddRow& next);
  void Show(const LightUp& blocks, engine::Answer answer);
  void StopLight();

 private:
  static void Sweep(BlockItem& item);
  engine::Task<> GleamNowAndThen();
  engine::Task<> Light(std::vector<int> cells);

  int _light = 0;
  EffectPool _sparks{"ArrivalEff", 2};
};

}  // namespace game
