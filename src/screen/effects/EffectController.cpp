#include "screen/effects/EffectController.h"

#include "base/Clock.h"
#include "board/rows/RowGeneration.h"
#include "screen/decor/LevelHost.h"
#include "screen/decor/Mascot.h"
#include "screen/effects/ClearEffects.h"
#include "screen/effects/ClearTip.h"
#include "screen/effects/Gleams.h"
#include "screen/effects/LevelEffects.h"
#include "screen/effects/ScoreEffects.h"
#include "screen/guide/GuideEffects.h"

namespace game {

// The first clear must not wait for its bursts to be made, nor the board's first picture.
void EffectController::Started() { Run(PrepareClears()); }
engine::Task<> EffectController::PrepareClears() {
  constexpr double boardStands = 0.2;
  co_await engine::Seconds(boardStands);
  Get<ClearEffects>();
}

void EffectController::ShowComboEff(int combo) { Get<ScoreEffects>().ShowCombo(combo); }
void EffectController::ShowScoreEff(int score, int frozen) {
  Get<ScoreEffects>().ShowScore(score, frozen, {});
}
void EffectController::ShowLevelUpEff(int level) { Get<LevelEffects>().ShowLevelUp(level); }
void EffectController::ShowMovieStepEff() { Get<GuideEffects>().ShowMovieStep(); }
void EffectController::HideClearTip() { Get<ClearTip>().Hide(); }
bool EffectController::IsShowingClearTip() { return Get<ClearTip>().IsShowing(); }
void EffectController::HideStreamLight() { Get<Gleams>().StopLight(); }

void EffectController::ShowMascot(MascotFeeling feeling) {
  if (!topUI || RowGeneration::HasScriptedRows()) return;
  if (auto man = topUI->GetBelow<Mascot>()) man->React(feeling);
  if (feeling != MascotFeeling::Excited) return;
  if (auto host = topUI->GetBelow<LevelHost>()) host->Laugh();
}

}  // namespace game
