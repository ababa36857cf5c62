#pragma once
#include "base/Answer.h"
#include "screen/board/BlockLooks.h"
#include "screen/effects/Effect.h"
#include "screen/effects/EffectPool.h"

namespace game {

class BlockItem;

// What the player gets to see when blocks go: light, pearls that rise, and sparks. Frost breaks into
// splinters.
class ClearEffects : public Effect {
 public:
  void Started() override { _bursts.Prepare(); }

  void ShowRowBeam(int row, engine::Object& behindBlocks);
  // The answer goes when the block has burst; the burst itself goes on for a while.
  void BurstBlock(BlockItem& item, engine::Answer answer);
  void BreakIce(BlockItem& item, engine::Answer answer);

 private:
  void Burst(engine::Vec2 corner, int cells, const BlockLook::Burst& look);

  EffectPool _bursts{"ClearBlockEff", 24}, _beams{"RowBeamEff", 2};
};

}  // namespace game
