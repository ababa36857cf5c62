#pragma once
#include <string_view>

#include "base/Answer.h"
#include "base/Ref.h"
#include "scene/Object.h"
#include "screen/effects/Effect.h"

namespace game {

// The words and numbers that a good slide earns: what the clear was worth, and a word of praise for a combo.
class ScoreEffects : public Effect {
 public:
  void ShowCombo(int combo);
  // Each frozen block that was hit doubles the score; the factor is shown beside it.
  void ShowScore(int score, int frozen, engine::Answer answer);

 private:
  static engine::Vec2 AboveBlocks();
  engine::Vec2 BesideClearedRow(float width) const;
  void FlyToScore(engine::Object& number);
  static void Swell(engine::Object& score);
  // Each kind is made once and shown again and again; the new one takes the old one's place.
  engine::Object* Banner(engine::Ref<engine::Object>& banner, std::string_view address, engine::Vec2 at);

  engine::Ref<engine::Object> _combo, _score;
};

}  // namespace game
