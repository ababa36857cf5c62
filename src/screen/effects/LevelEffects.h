#pragma once
#include "base/Answer.h"
#include "screen/effects/Effect.h"

namespace game {

// The player has reached another level, and what that may bring with it.
class LevelEffects : public Effect {
 public:
  void ShowLevelUp(int level);
  void LightFrame();                        // the board's frame lights up
  void BurstForLevel(engine::Answer done);  // a cleared row bursts once more

 private:
  void ShowBanner(int level);
  // Shows the one object of its kind for a while; false while it is shown already.
  bool ShowOnce(engine::Ref<engine::Object>& effect, std::string_view address, engine::Vec2 at,
                float seconds);

  engine::Ref<engine::Object> _banner, _frame, _burst;
};

}  // namespace game
