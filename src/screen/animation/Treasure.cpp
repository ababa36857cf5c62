#include "screen/animation/Treasure.h"

#include "scene/Object.h"

namespace game {

void Treasure::Show(std::string_view gem, std::string_view dish) {
  Owner().Show(!gem.empty());
  if (gem.empty() || !bg || !icon) return;
  bg->SetSprite(dish);
  icon->SetSprite(gem);
}

}  // namespace game
