#pragma once
#include "screen/effects/BlockEffect.h"
#include "screen/effects/EffectPool.h"

namespace game {

// Time that a gold block can give: for some seconds no row refills the stack. The block charges and sends a
// light to the row that would rise next, ice covers that, a number counts the seconds, and the ice breaks.
// Rounds as they are played now have no such time.
class GoldTime : public BlockEffect {
 public:
  void Begin(int seconds);
  static int SecondsLeft();
  static bool IsRunning() { return SecondsLeft() > 0; }
  // What it reaches freezes, if there is gold time by then.
  void SendLight(BlockItem& gold);
  void Hidden() override;

 private:
  engine::Task<> CountDown();
  void ShowSeconds();
  void Freeze();
  void BreakIce();
  bool ShowIce();

  int _counting = 0;
  engine::Ref<engine::Object> _ice, _number;
  EffectPool _numbers{"GoldSecondsEff", 2};
};

}  // namespace game
