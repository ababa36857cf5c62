#include "menus/level/GoalPicture.h"

#include <algorithm>

#include "scene/Object.h"
#include "screen/board/BlockLooks.h"
#include "state/records/SpecialKind.h"

namespace game {

std::string GoalPicture::Of(SpecialKind kind) {
  if (kind == SpecialKind::Ice) return "item/frozen";
  BlockLook look = LookOf({.length = 1, .color = BlockColor::Blue, .special = kind});
  return look.treasure.empty() ? look.Bar(1) : std::string(look.treasure);
}

void GoalPicture::Show(engine::Image& image, SpecialKind kind) {
  constexpr float size = 116;
  image.SetSprite(Of(kind));
  image.TakeNativeSize();
  engine::Vec2 own = image.Owner().Size();
  if (own.x > 0) image.Owner().SetSize(own * (size / std::max(own.x, own.y)));
}

}  // namespace game
