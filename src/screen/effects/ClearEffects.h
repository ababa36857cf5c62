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

  // The light runs to both sides from where the last block has landed.
  void ShowRowBeam(int row, float from, bool isStrong, engine::Object& behindBlocks);
  int ClearedRow() const { return _clearedRow; }  // the last one
  void StirWater(const BlockItem& item);          // pearls from under a block that lands
  // The answer goes when the next blocks may fall; the burst itself goes on for a while. `late` is when the
  // light arrives.
  void BurstBlock(BlockItem& item, engine::Answer answer, float late = 0);
  void BreakIce(BlockItem& item, engine::Answer answer, float late = 0);

 private:
  int _clearedRow = 0;
  void Burst(engine::Vec2 corner, int cells, const BlockLook::Burst& look);

  EffectPool _bursts{"ClearBlockEff", 24}, _beams{"RowBeamEff", 2}, _stirs{"LandingEff", 6};
};

}  // namespace game
