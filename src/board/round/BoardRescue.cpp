/*
 * Keeps the books of a rescue and ends it. Both ways of breaking blocks note the slide at which
 * they were used and hold back the rows through the free slides in GameGlobals::Round; End then
 * closes the offer and puts back the earlier board if there is one.
 */
#include "board/round/BoardRescue.h"

#include "board/model/CurrentBoard.h"
#include "board/round/DangerOffers.h"
#include "board/round/MoveHints.h"
#include "board/rows/RowGeneration.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"

namespace game {

bool BoardRescue::MayBeOffered() {
  const RoundStatus& status = GameGlobals::Round;
  return DangerOffers::Current().hasBadge && !status.rescues.badge.isTaken && !status.rescues.strip.isTaken &&
         Ads::Get().IsVideoReady();
}

void BoardRescue::BreakOneBlock() {
  RoundStatus& status = GameGlobals::Round;
  status.rescues.badge.isUsed = true;
  status.rescues.badge.usedAt = status.slides;
  HoldRows();
}

void BoardRescue::SplitAllBlocks() {
  RoundStatus& status = GameGlobals::Round;
  status.rescues.strip.isUsed = true;
  status.rescues.strip.usedAt = status.slides;
  HoldRows();
}

// The slide that comes to rest now takes one of the free ones already.
void BoardRescue::HoldRows() {
  constexpr int freeSlides = 2;
  MoveHints::Instance().WaitAnew();
  // Sets 3, of which 2 are left once the current slide has come to rest.
  GameGlobals::Round.rescues.freeSlides = freeSlides + 1;
}

void BoardRescue::End(const Board* previous, bool hasClearedGold) {
  constexpr int easyLevels = 2;
  RoundStatus& status = GameGlobals::Round;
  // Measured before SetBlocks below, which would hide that the board had been emptied.
  if (CurrentBoard::StackHeight() == 0 &&
      RowGeneration::WantedHeight(PlayedRound::Current().player) > easyLevels)
    ++status.emptyBoards;
  MoveHints::Instance().WaitAnew();
  // Null means that there is no earlier board to return to, so the current one stays.
  if (!previous) return;
  CurrentBoard::SetBlocks(*previous);
  if (hasClearedGold) {
    status.specials.scoreAtGold = PlayerProfile::CurScore();
  } else {
    CurrentBoard::TakeGoldBlock();
  }
}

}  // namespace game
