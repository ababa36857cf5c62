#include "screen/effects/ClearEffects.h"

#include "assets/Pictures.h"
#include "board/model/CurrentBoard.h"
#include "motion/Emitter.h"
#include "motion/Tween.h"
#include "screen/board/BlockItem.h"
#include "screen/effects/EffectStage.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float clearSeconds = 0.12f;  // the next blocks fall from then on
constexpr float burstDelay = 0.05f;    // after the light has arrived
constexpr float burstSeconds = 1.2f;
constexpr float beamSeconds = 0.5f;
constexpr float stirSeconds = 0.8f;
constexpr float beamHeight = 190, strongBeamHeight = 280, beyondBlocks = 12;

}  // namespace

void ClearEffects::ShowRowBeam(int row, float from, bool isStrong, Object& behindBlocks) {
  _clearedRow = row;
  float middle = CurrentBoard::CellPosition(row * Board::columns).y + GameGlobals::CellHeight / 2.f;
  Object* beam = _beams.TakeFor(beamSeconds, behindBlocks, {from, middle});
  if (!beam) return;
  float width = static_cast<float>(Board::columns * GameGlobals::CellWidth) + beyondBlocks;
  beam->place.pivot.x = 0.5f + from / width;
  beam->SetSize({width, isStrong ? strongBeamHeight : beamHeight});
  beam->SetPosition({from, middle});
  beam->ToBack();
}

void ClearEffects::StirWater(const BlockItem& item) {
  if (!Stage().effGroup) return;
  Vec2 size = item.Owner().Size();
  Object* stir =
      _stirs.TakeFor(stirSeconds, *Stage().effGroup, item.Owner().Position() + Vec2{size.x / 2, 0});
  if (stir) stir->SetSize({size.x, 0});
}

void ClearEffects::BurstBlock(BlockItem& item, Answer answer, float late) {
  // The view may show another block when the burst is due.
  Stage().After(late + burstDelay, [this, at = item.Owner().Position(), cells = item.GetLength(),
                                    burst = LookOf(item.GetData()).burst] { Burst(at, cells, burst); });
  Stage().After(clearSeconds, [answer] {});
}

void ClearEffects::BreakIce(BlockItem& item, Answer answer, float late) {
  Tweens::Stop(item.Owner());
  Vec2 at = CurrentBoard::CellPosition(item.GetPosIndex());
  item.Owner().SetPosition(at);
  item.Owner().place.scale = {1, 1};
  Stage().After(late + burstDelay, [this, at, cells = item.GetLength()] {
    Burst(at, cells, {"fx/ice-shard-2", {}, "fx/ice-shard-1", "fx/snow"});
  });
  Stage().After(clearSeconds, [answer] {});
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
