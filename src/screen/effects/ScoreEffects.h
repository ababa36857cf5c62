#pragma once
#include "base/Answer.h"
#include "base/Ref.h"
#include "screen/effects/EffectPool.h"

namespace game {

class EffectStage;

// The words and numbers that a good slide earns: what the clear was worth, and a word of praise for a combo.
class ScoreEffects {
 public:
  explicit ScoreEffects(EffectStage& stage) : _stage(stage) {}

  void ShowCombo(int combo);
  // Each frozen block that was hit doubles the score; the factor is shown beside it.
  void ShowScore(int score, int frozen, engine::Answer answer);

 private:
  static engine::Vec2 AboveBlocks(float height, float highest);
  void Celebrate();

  EffectStage& _stage;
  engine::Ref<engine::Object> _combo;
  EffectPool _scores{"Prefabs_Scene3/ScoreEff"};
};

}  // namespace game
