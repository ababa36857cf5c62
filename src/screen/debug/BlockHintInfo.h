#pragma once
#include <set>
#include <string_view>

#include "scene/Component.h"

namespace game {

struct BlocksWorthAPush {
  static constexpr std::string_view event = "UpdateBlocksHintInfo";
  std::set<int> hints, lowerStacks;  // cells
};

// Writes on the blocks, for testers, why they are worth a push: "hint" when a hint would point at the block,
// "reduce" when pushing it makes the stack lower, "both" when both are true.
class BlockHintInfo : public engine::Component {
 public:
  void Started() override;

 private:
  void Write(const BlocksWorthAPush& cells);
};

}  // namespace game
