#pragma once
#include "scene/Component.h"

namespace game {

struct BlocksWorthAPush;

// Writes on the blocks, for testers, why they are worth a push: "hint" when a hint would point at the block,
// "reduce" when pushing it makes the stack lower, "both" when both are true.
class BlockHintInfo : public engine::Component {
 public:
  void Started() override;

 private:
  void Write(const BlocksWorthAPush& cells);
};

}  // namespace game
