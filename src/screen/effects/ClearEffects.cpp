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

// What flies from each cell of a block. The crumbs have the block's colour.
struct ClearEffects::Look {
  std::string_view spark, pearl, crumb;
  Color color;
};

ClearEffects::Look ClearEffects::LookOf(const BlockItem& item) {
  constexpr std::array<std::string_view, 6> motifs = {"fx/drop",    "fx/drop", "fx/leaf",
                                                      "fx/scallop", "fx/star", "fx/sun"};
  constexpr std::array<Color, 6> lights = {{{.525f, .784f, 1, 1},
                                            {.525f, .784f, 1, 1},
                                            {.561f, .937f, .776f, 1},
                                            {1, .839f, .925f, 1},
                                            {1, .584f, .557f, 1},
                                            {1, .941f, .682f, 1}}};
  constexpr Color sand{.82f, .84f, .87f, 1};
  SpecialKind kind = item.GetSpecial();
  if (kind == SpecialKind::Stone) return {"fx/puff", "fx/chip", "fx/chip", sand};
  if (kind >= SpecialKind::Collect_1 && kind <= SpecialKind::Stone_Collect_4)
    return {"fx/spark", "fx/puff", "fx/chip", sand};
  size_t color = static_cast<size_t>(item.GetColor());
  return {"fx/spark", "fx/pearl", motifs[color], lights[color]};
}

void ClearEffects::ShowRowBeam(int row, Object& behindBlocks) {
  float middle = BoardModel::CellPosition(row * Board::columns).y + GameGlobals::CellHeight / 2.f;
  if (Object* beam = _beams.TakeFor(beamSeconds, behindBlocks, {0, middle})) beam->ToBack();
}

void ClearEffects::BurstBlock(BlockItem& item, Answer answer) {
  // The view may show another block when the burst is due.
  Stage().After(burstDelay, [this, at = item.Owner().Position(), cells = item.GetLength(),
                             look = LookOf(item), answer] { Burst(at, cells, look); });
}

void ClearEffects::BreakIce(BlockItem& item, Answer answer) {
  Tweens::Stop(item.Owner());
  Vec2 at = BoardModel::CellPosition(item.GetPosIndex());
  item.Owner().SetPosition(at);
  item.Owner().place.scale = {1, 1};
  Stage().After(burstDelay, [this, at, cells = item.GetLength(), answer] {
    Burst(at, cells, {"fx/snow", "fx/ice-shard-1", "fx/ice-shard-2", Color()});
  });
}

void ClearEffects::Burst(Vec2 corner, int cells, const Look& look) {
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
    if (Emitter* crumbs = dress("k2", look.crumb)) crumbs->color = look.color;
  }
}

}  // namespace game
