#pragma once
#include <vector>

#include "base/Fields.h"
#include "canvas/Image.h"

namespace game {

// A background that changes with the player's level; after the last picture it begins anew.
class LevelBackground : public engine::Component {
 public:
  engine::Ref<engine::Image> bg, moon;
  std::vector<const engine::Sprite*> bgSprites, moonSprites;
  Fields(bg, moon, bgSprites, moonSprites)

  void UpdateEffByLevel(int level);
};

}  // namespace game
