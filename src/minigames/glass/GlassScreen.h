#pragma once
#include <array>
#include <span>
#include <vector>

#include "app/pools/ObjectPool.h"
#include "base/Answer.h"
#include "board/neighbours/BoardScreen.h"
#include "board/rules/Rules.h"
#include "depth/DepthView.h"
#include "minigames/glass/GlassBlock.h"
#include "minigames/glass/GlassShards.h"
#include "screen/effects/EffectPool.h"

namespace game {

// The board of glass: one view for each block, and what becomes of them. It decides nothing; the round asks
// and waits for the answer.
class GlassScreen : public engine::Component, public BoardScreen {
 public:
  engine::Ref<engine::DepthView> view;
  engine::Ref<engine::Object> blocks;  // holds them, in cells
  engine::Ref<GlassShards> shards;
  engine::Ref<engine::Object> effects;  // flat, in canvas units from the same corner
  Fields(view, blocks, shards, effects)

  void Started() override;
  void EachFrame(double) override { StandBack(); }

  GlassBlock* BlockAt(int cell) const;
  IBlockTouchHandler* GetBlockTouchHandler(int cell) override { return BlockAt(cell); }
  bool HasBlockItem(int cell) override { return BlockAt(cell) != nullptr; }
  engine::Vec2 GetSpecialStarPosition(int cell) override;

 private:
  static constexpr int columns = Board::columns, cells = Board::usualRows * columns;

  void StandBack();
  engine::Task<> Open();
  void FollowRound();
  void Slide(const Move& move);
  void Fall(std::span<const rules::Fall> falls, const engine::Answer& answer);
  void AddRow(const Row& row);
  void Rise(const engine::Answer& answer);
  void Clear(std::span<const int> rows, const engine::Answer& answer);
  void Shatter(GlassBlock& block);
  void SetCell(GlassBlock& block, int from, int to);

  std::array<engine::Ref<GlassBlock>, cells> _blocks;  // by the cell of their left end
  ObjectPool _pool;
  EffectPool _beams{"GlassBeam"}, _sparks{"GlassSparks", 4};
};

}  // namespace game
