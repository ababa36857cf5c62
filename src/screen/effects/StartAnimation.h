#pragma once
#include <vector>

#include "base/Answer.h"
#include "screen/effects/EffectPool.h"

namespace game {

class EffectStage;

// A new round: the board lies dry, then water comes in from two corners and the first row shows itself below.
class StartAnimation {
 public:
  explicit StartAnimation(EffectStage& stage) : _stage(stage) {}

  void DryBoard();  // between two rounds
  void ShowStartAnim(engine::Answer answer);

 private:
  void LaySand(int column, int row);
  void End();

  EffectStage& _stage;
  EffectPool _sand{"Prefabs_Scene3/BoardEffItem", 80};
  std::vector<engine::Ref<engine::Object>> _laid;
  engine::Answer _answer;
  int _round = 0;
};

}  // namespace game
