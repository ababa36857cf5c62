#include "board/loops/BonusGameLoop.h"

#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/MiniGames.h"

using engine::Task;

namespace game {

void BonusGameLoop::Init() {
  MiniGames::Get().Begin();
  MiniGames::Get().ChangeFavourite();
}

Task<> BonusGameLoop::GameStart(bool) {
  co_await engine::Until([this] { return isScreenReady && areBlocksReady; });
  Enter(GamesStatus::InitEnd);
  co_await StartGame();
  Idle();
}

bool BonusGameLoop::UserCanMove() const {
  return !_isRowDue && BaseGameLoop::UserCanMove() && !PlayerProfile::IsMoveLocked;
}

void BonusGameLoop::ReceiveInput(const game::Move& move) {
  UserCanMove() ? BaseGameLoop::ReceiveInput(move) : Refuse(move);
}

void BonusGameLoop::ChangeBlockType(const Block& changed) {
  CurrentBoard::SetSpecialAt(changed.pos, changed.special);
}

Task<> BonusGameLoop::MoveEndAction() {
  TellStep("MoveEndActionStart");
  co_await FallAndEliminate();
  Idle();
}

void BonusGameLoop::AskForRow() { Run(AddBlocks()); }

Task<> BonusGameLoop::AddBlocks() {
  _isRowDue = true;
  co_await Reach(GamesStatus::Idle);
  _isRising = true;
  TellStep("AddBlocks1");
  co_await RaiseRow();
  co_await FallAndEliminate();
  TellStep(" AddBlocks  FallAndEliminateEnd");
  TellStep(" Camera AddBlocksEnd");
  _isRising = false;
  if (CurrentBoard::IsFull()) {
    co_await LoseRound();
  } else {
    Idle();
  }
  Tell(RowsAreAdded{});
  _isRowDue = false;
}

Task<> BonusGameLoop::BeforeFall() {
  if (!_isRising || !CurrentBoard::CanAnyBlockFall()) co_return;
  TellStep("CancelMoveBlocks");
  co_await Show(GamesStatus::CancelMoveStart, DropDrag{}, GamesStatus::CancelMoveEnd);
  TellStep("BlocksCancelMoveEnd");
}

}  // namespace game
