#include "screen/effects/ClearEffects.h"

#include <array>

#include "assets/Pictures.h"
#include "board/BoardModel.h"
#include "motion/Emitter.h"
#include "motion/Tween.h"
#include "screen/board/BlockItem.h"
#include "screen/effects/EffectStage.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float burstDelay = 0.12f;  // the next blocks fall from then on
constexpr float burstSeconds = 1.2f;
constexpr float beamSeconds = 0.5f;

}  // namespace

// What flies from each cell of a block.
struct ClearEffects::Look {
  std::string_view spark, pearl, crumb;
};

ClearEffects::Look ClearEffects::LookOf(const BlockItem& item) {
  constexpr std::array<std::string_view, 6> motifs = {"fx/drop",    "fx/drop", "fx/leaf",
                                                      "fx/scallop", "fx/star", "fx/sun"};
  SpecialKind kind = item.GetSpecial();
  if (kind == SpecialKind::Stone) return {"fx/puff", "fx/chip", "fx/chip"};
  if (kind >= SpecialKind::Collect_1 && kind <= SpecialKind::Stone_Collect_4)
    return {"fx/spark", "fx/puff", "fx/chip"};
  return {"fx/spark", "fx/pearl", motifs[static_cast<size_t>(item.GetColor())]};
}

void ClearEffects::ShowRowBeam(int row, Object& behindBlocks) {
  float middle = BoardModel::CellPosition(row * Board::columns).y + GameGlobals::CellHeight / 2.f;
  _beams.TakeFor(beamSeconds, behindBlocks, {0, middle});
}

void ClearEffects::ShowClearBlockEff(BlockItem& item, Answer answer) {
  if (item.GetSpecial() == SpecialKind::Stone) ++GameGlobals::CurGameStatus.StoneCountClear;
  // The view may show another block when the burst is due.
  _stage.After(burstDelay, [this, at = item.Owner().Position(), cells = item.GetLength(), look = LookOf(item),
                            answer] { Burst(at, cells, look); });
}

void ClearEffects::ShowClearIceEff(BlockItem& item, Answer answer) {
  Tweens::Stop(item.Owner());
  Vec2 at = BoardModel::CellPosition(item.GetPosIndex());
  item.Owner().SetPosition(at);
  item.Owner().place.scale = {1, 1};
  _stage.After(burstDelay, [this, at, cells = item.GetLength(), answer] {
    Burst(at, cells, {"fx/snow", "fx/ice-shard-1", "fx/ice-shard-2"});
  });
}

void ClearEffects::Burst(Vec2 corner, int cells, const Look& look) {
  if (!_stage.effGroup) return;
  Vec2 cell{static_cast<float>(GameGlobals::CellWidth), static_cast<float>(GameGlobals::CellHeight)};
  for (int i = 0; i < cells; ++i) {
    Vec2 middle = corner + cell * Vec2{static_cast<float>(i) + 0.5f, 0.5f};
    Object* burst = _bursts.TakeFor(burstSeconds, *_stage.effGroup, middle);
    if (!burst) return;
    auto dress = [&](std::string_view part, std::string_view picture) {
      Object* child = burst->Child(part);
      if (Emitter* emitter = child ? child->Get<Emitter>() : nullptr)
        emitter->sprite = Pictures::Find(picture);
    };
    dress("xx", look.spark);
    dress("k", look.pearl);
    dress("k2", look.crumb);
  }
}

}  // namespace game
