#pragma once
#include "base/Fields.h"
#include "board/rules/Block.h"
#include "canvas/Image.h"

namespace game {

// What a block carries that the player has to collect: a treasure on its dish, or still in its stone.
class SpecialStarEff : public engine::Component {
 public:
  engine::Ref<engine::Image> bg, icon;
  Fields(bg, icon)

  void SetCollectShow(SpecialKind type);
  static int GemOf(SpecialKind type);  // 1 to 4; 0 for any other kind
};

}  // namespace game
