#pragma once
#include "scene/Object.h"

namespace game {

// Something that lies on a block. It goes with the block, and stays away when another block gets the same
// view.
class BlockBadge : public engine::Component {
 public:
  void Hidden() override { Owner().Hide(); }
};

}  // namespace game
