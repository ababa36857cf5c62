#pragma once
#include <vector>

#include "base/Answer.h"
#include "screen/effects/EffectPool.h"

namespace game {

class EffectStage;

// A new round: light runs over the water from two corners.
class StartAnimation {
 public:
  explicit StartAnimation(EffectStage& stage) : _stage(stage) {}

  void ShowStartAnim(engine::Answer answer);

 private:
  void SendGlint(int column, int row);
  void End();

  EffectStage& _stage;
  EffectPool _glints{"Prefabs_Scene3/BoardEffItem", 80};
  std::vector<engine::Ref<engine::Object>> _running;
  engine::Answer _answer;
  int _round = 0;
};

}  // namespace game
