#include "screen/effects/ClearEffects.h"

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

void ClearEffects::ShowRowBeam(int row, Object& behindBlocks) {
  float middle = BoardModel::CellPosition(row * Board::columns).y + GameGlobals::CellHeight / 2.f;
  if (Object* beam = _beams.TakeFor(beamSeconds, behindBlocks, {0, middle})) beam->ToBack();
}

void ClearEffects::BurstBlock(BlockItem& item, Answer answer) {
  // The view may show another block when the burst is due.
  Stage().After(burstDelay, [this, at = item.Owner().Position(), cells = item.GetLength(),
                             burst = LookOf(item.GetData()).burst, answer] { Burst(at, cells, burst); });
}

void ClearEffects::BreakIce(BlockItem& item, Answer answer) {
  Tweens::Stop(item.Owner());
  Vec2 at = BoardModel::CellPosition(item.GetPosIndex());
  item.Owner().SetPosition(at);
  item.Owner().place.scale = {1, 1};
  Stage().After(burstDelay, [this, at, cells = item.GetLength(), answer] {
    Burst(at, cells, {"fx/ice-shard-2", {}, "fx/ice-shard-1", "fx/snow"});
  });
}

void ClearEffects::Burst(Vec2 corner, int cells, const BlockLook::Burst& look) {
  if (!Stage().effGroup) return;
  Vec2 cell{static_cast<float>(GameGlobals::CellWidth), static_cast<float>(GameGlobals::CellHeight)};
  for (int i = 0; i < cells; ++i) {
    Vec2 middle = corner + cell * Vec2{static_cast<float>(i) + 0.5f, 0.5f};
    Object* burst = _bursts.TakeFor(burstSeconds, *Stage().effGroup, middle);
    if (!burst) return;
    auto dress = [&](std::string_view part, std::string_view picture) {
      Object* child = burst->Child(part);
      Emitter* emitter = child ? child->Get<Emitter>() : nullptr;
      if (emitter) emitter->sprite = Pictures::Find(picture);
      return emitter;
    };
    dress("xx", look.spark);
    dress("k", look.pearl);
    if (Emitter* crumbs = dress("k2", look.crumb)) crumbs->color = look.light;
  }
}

}  // namespace game
