#pragma once
#include <vector>

#include "base/Answer.h"
#include "screen/effects/EffectPool.h"

namespace game {

class EffectStage;

// A new round: water fills the empty board from two corners, and the first row slides in below.
class StartAnimation {
 public:
  explicit StartAnimation(EffectStage& stage) : _stage(stage) {}

  void ShowStartAnim(engine::Answer answer);

 private:
  void LayDrop(int column, int row);
  void End();

  EffectStage& _stage;
  EffectPool _drops{"Prefabs_Scene3/BoardEffItem", 80};
  std::vector<engine::Ref<engine::Object>> _laid;
  engine::Answer _answer;
  int _round = 0;
};

}  // namespace game
