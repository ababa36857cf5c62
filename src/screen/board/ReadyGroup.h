#pragma once
#include <functional>
#include <vector>

#include "base/Fields.h"
#include "board/rules/Block.h"
#include "canvas/Image.h"
#include "screen/effects/EffectPool.h"

namespace game {

// The row that rises next, as flat bars in the frame's foot: where its gaps are is all that the player has to
// know.
class ReadyGroup : public engine::Component {
 public:
  void Started() override;

  void UpdateReadyGroup(const Row& row);        // at once
  void UpdateReadyGroupDoFade(const Row& row);  // and fades in, when it was hidden
  void HideReadyGroup();
  void RemoveReadyBgIceEff();  // the free slides after a rescue are over

 private:
  void ReadyGroupDoFade(float targetAlpha, std::function<void()> done = nullptr);
  void PutBarsAway();
  void Dress(engine::Object& bar, const Block& block) const;

  EffectPool _bars{"ReadyBar", 4};
  std::vector<engine::Ref<engine::Object>> _shown;
};

}  // namespace game
