#pragma once
#include <set>
#include <utility>

#include "scene/Component.h"

namespace game {

// Writes on the blocks, for testers, why they are worth a push: "hint" when a hint would point at the block,
// "reduce" when pushing it makes the stack lower, "both" when both are true.
class BlockHintInfo : public engine::Component {
 public:
  using Cells = std::pair<std::set<int>, std::set<int>>;  // of hints, and of lower stacks

  void Started() override;
  void Destroyed() override;

 private:
  void UpdateBlocksHintInfo(const Cells& cells);
};

}  // namespace game
