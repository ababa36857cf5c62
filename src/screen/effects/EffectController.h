#pragma once
#include "board/neighbours/BoardScreen.h"
#include "screen/effects/EffectStage.h"

namespace game {

// The board's effects, as the round knows them: it asks for these in passing and waits for none of them.
class EffectController : public EffectStage, public BoardEffects {
 public:
  Fields(effGroup, blockGroupBg, readyGroup, topUI)

  void Started() override;

  void ShowComboEff(int combo) override;
  void ShowScoreEff(int score, int frozen) override;
  void ShowLevelUpEff(int level) override;
  void ShowMascot(MascotFeeling feeling) override;
  void ShowMovieStepEff() override;
  void EndCelebration() override { EffectStage::EndCelebration(); }
  void HideClearTip() override;
  bool IsShowingClearTip() override;
  void HideStreamLight() override;

 private:
  engine::Task<> PrepareClears();
};

}  // namespace game
