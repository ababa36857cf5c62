#pragma once
#include <string_view>

#include "base/Fields.h"
#include "canvas/Image.h"

namespace game {

// What a block carries that the player has to collect: a gem on its dish, or still in its stone.
class Treasure : public engine::Component {
 public:
  engine::Ref<engine::Image> bg, icon;
  Fields(bg, icon)

  void Show(std::string_view gem, std::string_view dish);  // without a gem nothing is seen
};

}  // namespace game
