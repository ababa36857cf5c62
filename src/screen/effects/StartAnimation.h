#pragma once
#include <vector>

#include "base/Answer.h"
#include "screen/effects/Effect.h"
#include "screen/effects/EffectPool.h"

namespace game {

// A new round: light runs over the water from two corners.
class StartAnimation : public Effect {
 public:
  void Play(engine::Answer answer);

 private:
  void SendGlint(int column, int row);
  void End();

  EffectPool _glints{"Prefabs_Scene3/BoardEffItem", 80};
  std::vector<engine::Ref<engine::Object>> _running;
  engine::Answer _answer;
  int _round = 0;
};

}  // namespace game
