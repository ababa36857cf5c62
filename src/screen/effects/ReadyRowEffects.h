#pragma once
#include "screen/effects/Effect.h"
#include "screen/effects/EffectPool.h"

namespace game {

// Ice over the row that would rise next: for some slides nothing comes from below.
class ReadyRowEffects : public Effect {
 public:
  static constexpr engine::Vec2 bars{0, -18};  // their middle, in the ready row

  // After a rescue; a round that goes on frozen shows the ice without ado.
  void Freeze();
  void ShowFrozen();
  void BreakIce();
  void Melt();  // without splinters

  // All along the row: frost settles, ice flies.
  void Sparkle();
  void Splinter();

 private:
  engine::Ref<engine::Object> _ice;
  EffectPool _sparkles{"ToIceEff", 2}, _splinters{"IceBreakEff", 8};
};

}  // namespace game
