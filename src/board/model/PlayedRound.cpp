#include "board/model/PlayedRound.h"

#include "board/model/CurrentBoard.h"
#include "state/GameGlobals.h"

namespace game {

PlayedRound PlayedRound::Current() {
  return {CurrentBoard::GetBoard(), GameGlobals::Round, GameGlobals::SlideStep, GameGlobals::IsReplaying};
}

}  // namespace game
