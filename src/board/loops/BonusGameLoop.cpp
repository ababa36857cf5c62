#include "board/loops/BonusGameLoop.h"

#include "board/BoardModel.h"
#include "board/neighbours/MiniGames.h"
#include "board/round/BlockModelManager.h"
#include "buses/MessageQueue.h"
#include "state/PlayerProfile.h"

using engine::Task;

namespace game {

void BonusGameLoop::Init() {
  MiniGames::Get().Init();
  MiniGames::Get().ChangeLike();
}

Task<> BonusGameLoop::GameStart(bool) {
  co_await engine::Until([this] { return UIInit && DataInit && BlockInit; });
  Enter(GamesStatus::InitEnd);
  StartGame();
  co_await Reach(GamesStatus::GameStartEnd);
  Idle();
}

bool BonusGameLoop::UserCanMove() const {
  return !_addBlocksByCameraLock && BaseGameLoop::UserCanMove() && !PlayerProfile::IsMoveLocked;
}

void BonusGameLoop::ReceiveInput(const game::Move& move) {
  if (UserCanMove()) return BaseGameLoop::ReceiveInput(move);
  BlockModelManager::Instance().ResetUIBlock(move.cell);
}

void BonusGameLoop::ChangeBlockType(const Block& changed) {
  BoardModel::SetSpecialAt(changed.pos, changed.special);
}

Task<> BonusGameLoop::MoveEndAction() {
  co_await Reach(GamesStatus::MoveEnd);
  co_await FallAndEliminate();
  Idle();
}

void BonusGameLoop::AddBlocksAction() { Run(AddBlocks()); }

Task<> BonusGameLoop::AddBlocks() {
  _addBlocksByCameraLock = true;
  co_await Reach(GamesStatus::Idle);
  _isRising = true;
  co_await RaiseRow();
  co_await FallAndEliminate();
  _isRising = false;
  if (BlockModelManager::Instance().CheckGameOver()) {
    GameOverStart();
    co_await Reach(GamesStatus::GameOverEnd);
  } else {
    Idle();
  }
  MessageQueue::Post<BlocksMessage>(BlocksMessage::AddBlocksEnd);
  _addBlocksByCameraLock = false;
}

Task<> BonusGameLoop::BeforeFall() {
  if (!_isRising || !BoardModel::CanAnyBlockFall()) co_return;
  Enter(GamesStatus::CancelMoveStart);
  MessageQueue::Post<BlocksMessage>(BlocksMessage::BlocksMoveCancelStart);
  co_await Reach(GamesStatus::CancelMoveEnd);
}

}  // namespace game
