#pragma once
#include <string_view>

#include "screen/effects/EffectController.h"

namespace game {

// The effects of a board under a story: blocks burst as always, but words and scores would hide what happens
// above. A combo is only heard.
class LeverEffects : public EffectController {
 public:
  void ShowComboEff(int combo) override;
  void ShowScoreEff(int /*score*/, int /*frozen*/) override {}
  void ShowMascot(MascotFeeling /*feeling*/) override {}
};

}  // namespace game
