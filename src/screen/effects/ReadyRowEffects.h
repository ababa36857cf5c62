#pragma once
#include "screen/effects/EffectPool.h"

namespace game {

class EffectStage;

// Ice over the row that would rise next: for some slides, or for the seconds that a gold block gives, nothing
// comes from below.
class ReadyRowEffects {
 public:
  explicit ReadyRowEffects(EffectStage& stage) : _stage(stage) {}

  // After a rescue; a round that goes on frozen shows the ice without ado.
  void AddReadyBgIceEff(bool isNew);
  void RemoveReadyBgIceEff(bool breaks);

  // While a gold block holds the row back.
  void AddReadyIceEff();
  void ShowReadyCountDownEff(int seconds);
  void RemoveReadyIceEff();

 private:
  EffectStage& _stage;
  engine::Ref<engine::Object> _ice, _goldIce;
  EffectPool _sparkles{"ToIceEff", 2}, _splinters{"IceBreakEff", 8};
  EffectPool _countDowns{"ReadyBgCountDownEff", 2}, _goldBreaks{"ReadyBgIceClearEff"};
};

}  // namespace game
