#pragma once
#include "screen/effects/Effect.h"
#include "screen/effects/EffectPool.h"

namespace game {

// Ice over the row that would rise next: for some slides, or for the seconds that a gold block gives, nothing
// comes from below.
class ReadyRowEffects : public Effect {
 public:
  // After a rescue; a round that goes on frozen shows the ice without ado.
  void Freeze();
  void ShowFrozen();
  void BreakIce();
  void Melt();  // without splinters

  // While a gold block holds the row back.
  void FreezeForGold();
  void CountDown(int seconds);
  void BreakGoldIce();

 private:
  engine::Ref<engine::Object> _ice, _goldIce;
  EffectPool _sparkles{"ToIceEff", 2}, _splinters{"IceBreakEff", 8};
  EffectPool _countDowns{"ReadyBgCountDownEff", 2}, _goldBreaks{"ReadyBgIceClearEff"};
};

}  // namespace game
