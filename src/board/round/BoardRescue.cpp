#include "board/round/BoardRescue.h"

#include "board/BoardModel.h"
#include "board/round/ClearTipManager.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"

namespace game {

bool BoardRescue::MayBeOffered() {
  const GameStatus& status = GameGlobals::CurGameStatus;
  return GameGlobals::LongBlockOfferSwitch && !status.b421_Clk && !status.DWAD_CLICK &&
         Ads::Get().IsVideoReady();
}

void BoardRescue::BreakOneBlock() {
  GameStatus& status = GameGlobals::CurGameStatus;
  status.b421_Use = true;
  status.b421_SlideNumber = status.SlideNumber;
  HoldRows();
}

void BoardRescue::SplitAllBlocks() {
  GameStatus& status = GameGlobals::CurGameStatus;
  status.DWAD_USE = true;
  status.DWAD_USE_SLIDENUMBER = status.SlideNumber;
  HoldRows();
}

// The slide that comes to rest now takes one of the free ones already.
void BoardRescue::HoldRows() {
  constexpr int freeSlides = 2;
  ClearTipManager::Instance().ResetClearTipTime();
  GameGlobals::CurGameStatus.DWAD_REMAINING_STEP = freeSlides + 1;
}

void BoardRescue::End(const Board* previous, bool hasClearedGold) {
  constexpr int easyLevels = 2;
  GameStatus& status = GameGlobals::CurGameStatus;
  if (BoardModel::StackHeight() == 0 && BoardModel::CurrentDifficulty(PlayerProfile::CurScore()) > easyLevels)
    ++status.AllClearCount;
  ClearTipManager::Instance().ResetClearTipTime();
  if (!previous) return;
  BoardModel::SetBlocks(*previous);
  if (hasClearedGold) {
    status.ScoreWhenSpecialGoldClear = PlayerProfile::CurScore();
  } else {
    BoardModel::TakeGoldBlock();
  }
}

}  // namespace game
