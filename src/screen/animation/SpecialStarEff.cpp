#include "screen/animation/SpecialStarEff.h"

#include <fmt/format.h>

namespace game {

int SpecialStarEff::GemOf(SpecialKind type) {
  int first = static_cast<int>(IsStoneCollect(type) ? SpecialKind::Stone_Collect_1 : SpecialKind::Collect_1);
  int gem = static_cast<int>(type) - first + 1;
  return gem >= 1 && gem <= 4 ? gem : 0;
}

void SpecialStarEff::SetCollectShow(SpecialKind type) {
  int gem = GemOf(type);
  if (gem == 0 || !bg || !icon) return;
  bool isStone = IsStoneCollect(type);
  bg->SetSprite(isStone ? "item/stone-dish" : "item/dish");
  icon->SetSprite(fmt::format("item/{}gem-{}", isStone ? "stone-" : "", gem));
}

}  // namespace game
