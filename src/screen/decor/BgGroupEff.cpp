#include "screen/decor/BgGroupEff.h"

namespace game {

void BgGroupEff::UpdateEffByLevel(int level) {
  auto show = [level](auto& image, const auto& sprites) {
    if (image && !sprites.empty()) image->sprite = sprites[static_cast<size_t>(level) % sprites.size()];
  };
  show(bg, bgSprites);
  show(moon, moonSprites);
}

}  // namespace game
