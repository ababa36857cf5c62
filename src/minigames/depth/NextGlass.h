#pragma once
#include <string>
#include <vector>

#include "base/Fields.h"
#include "board/rules/Block.h"
#include "screen/effects/EffectPool.h"

namespace game {

// The row that rises next, as flat bars in the frame's foot.
class NextGlass : public engine::Component {
 public:
  std::vector<std::string> pictures;  // for each length
  Fields(pictures)

  void Started() override;

 private:
  void Show(const Row& row);

  EffectPool _bars{"ReadyBar", 4};
  std::vector<engine::Ref<engine::Object>> _shown;
};

}  // namespace game
