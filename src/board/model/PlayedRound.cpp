#include "board/model/PlayedRound.h"

#include "board/model/CurrentBoard.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"

namespace game {

PlayedRound PlayedRound::Current() {
  return {.board = CurrentBoard::GetBoard(),
          .counts = GameGlobals::Round,
          .step = GameGlobals::SlideStep,
          .isReplaying = GameGlobals::IsReplaying,
          .player = {.score = PlayerProfile::CurScore(),
                     .bestScore = PlayerProfile::BestScore(),
                     .rounds = PlayerProfile::TotalRound(),
                     .isInGuide = PlayerProfile::IsInGuide(),
                     .guideStep = PlayerProfile::GuideStep()},
          .specials = GameGlobals::Specials};
}

}  // namespace game
