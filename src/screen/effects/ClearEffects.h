#pragma once
#include "base/Answer.h"
#include "screen/effects/EffectPool.h"

namespace game {

class BlockItem;
class EffectStage;

// What the player gets to see when blocks go: light, pearls that rise, and sparks. Frost breaks into
// splinters.
class ClearEffects {
 public:
  explicit ClearEffects(EffectStage& stage) : _stage(stage) {}

  void PrepareClears() { _bursts.Prepare(); }
  void ShowRowBeam(int row, engine::Object& behindBlocks);
  // The answer goes when the block has burst; the burst itself goes on for a while.
  void ShowClearBlockEff(BlockItem& item, engine::Answer answer);
  void ShowClearIceEff(BlockItem& item, engine::Answer answer);

 private:
  struct Look;
  static Look LookOf(const BlockItem& item);
  void Burst(engine::Vec2 corner, int cells, const Look& look);

  EffectStage& _stage;
  EffectPool _bursts{"ClearBlockEff", 24}, _beams{"RowBeamEff", 2};
};

}  // namespace game
