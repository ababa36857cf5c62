#pragma once
#include <vector>

#include "base/Fields.h"
#include "board/rules/Block.h"
#include "screen/effects/EffectPool.h"

namespace game {

// The row that rises next, as thin bars in the frame's foot. Places are in cells.
class NextGlass : public engine::Component {
 public:
  std::vector<engine::Color> colors;  // for each length
  Fields(colors)

  void Started() override;

 private:
  void Show(const Row& row);

  EffectPool _bars{"NextGlassBar", 4};
  std::vector<engine::Ref<engine::Object>> _shown;
};

}  // namespace game
