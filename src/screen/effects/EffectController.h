#pragma once
#include "board/neighbours/BoardScreen.h"
#include "screen/effects/BlockTips.h"
#include "screen/effects/ClearEffects.h"
#include "screen/effects/ClearTip.h"
#include "screen/effects/DeadWarning.h"
#include "screen/effects/EffectStage.h"
#include "screen/effects/LevelEffects.h"
#include "screen/effects/ReadyRowEffects.h"
#include "screen/effects/RescueEffects.h"
#include "screen/effects/ScoreEffects.h"
#include "screen/effects/StartAnimation.h"
#include "screen/guide/GuideEffects.h"

namespace game {

// Everything that shines, bursts and warns on the board. It decides nothing: the round and the board's view
// say what there is to show. What it can do stands by subject:
//
//   StartAnimation  a new round begins
//   ClearEffects    blocks go
//   ScoreEffects    what it was worth
//   LevelEffects    another level
//   ClearTip        a hint
//   DeadWarning     the board is nearly full
//   RescueEffects   help for it
//   ReadyRowEffects no row rises for a while
//   BlockTips       notes on new kinds of blocks
//   GuideEffects    what a new player has to know
class EffectController : public EffectStage,
                         public BoardEffects,
                         public StartAnimation,
                         public ClearEffects,
                         public ScoreEffects,
                         public LevelEffects,
                         public ClearTip,
                         public DeadWarning,
                         public RescueEffects,
                         public ReadyRowEffects,
                         public BlockTips,
                         public GuideEffects {
 public:
  Fields(effGroup, blockGroupBg, readyGroup, topUI)

  EffectController()
      : StartAnimation(Stage()),
        ClearEffects(Stage()),
        ScoreEffects(Stage()),
        LevelEffects(Stage()),
        ClearTip(Stage()),
        DeadWarning(Stage()),
        RescueEffects(Stage()),
        ReadyRowEffects(Stage()),
        BlockTips(Stage()),
        GuideEffects(Stage()) {}

  void Started() override { PrepareClears(); }

  // --- BoardEffects: what the round asks for in passing ---
  void ShowComboEff(int combo) override { ShowCombo(combo); }
  void ShowScoreEff(int score, int frozen) override { ShowScore(score, frozen, {}); }
  void ShowLevelUpEff(int level) override { ShowLevelUp(level); }
  void ShowManEffByName(std::string_view name, int combo) override;
  void ShowMovieStepEff() override { ShowMovieStep(); }
  void HideClearTip() override { HideTip(); }
  bool IsShowingClearTip() override { return IsShowingTip(); }
};

}  // namespace game
