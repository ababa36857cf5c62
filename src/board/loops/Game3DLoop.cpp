#include "board/loops/Game3DLoop.h"

#include "board/BoardModel.h"
#include "board/neighbours/MiniGames.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/BlockModelManager.h"
#include "board/round/RoundEnd.h"
#include "buses/MessageQueue.h"

using engine::Task;

namespace game {

void Game3DLoop::Init() { MiniGames::Get().InitData(); }

Task<> Game3DLoop::GameStart(bool) {
  co_await engine::Until([this] { return UIInit && DataInit; });
  Enter(GamesStatus::InitEnd);
  BoardModel::Reset();
  MiniGames::Get().SetBLockDicToReady();
  // The first two rows stay as they rose.
  co_await RaiseRow();
  co_await RaiseRow();
  MiniGames::Get().OnCountDownComplete([loop = engine::Ref<Game3DLoop>(this)] {
    if (loop) loop->GameOverStart();
  });
  Idle();
}

void Game3DLoop::ReceiveInput(const game::Move& move) {
  if (!MiniGames::Get().IsGameOver()) return BaseGameLoop::ReceiveInput(move);
  BlockModelManager::Instance().ResetUIBlock(move.cell);
}

Task<> Game3DLoop::MoveEndAction() {
  co_await Reach(GamesStatus::MoveEnd);
  co_await FallAndEliminate();
  do {  // an empty board would leave nothing to slide
    co_await AddBlocks();
  } while (BoardModel::StackHeight() == 0);
  if (MiniGames::Get().IsGameWin()) {
    GameWinStart();
    co_await Reach(GamesStatus::GameWinEnd);
  } else {
    if (Tutorial::Get().NeedsIdleDelay()) co_await engine::Seconds(1);
    Idle();
  }
  if (BlockModelManager::Instance().CheckGameOver()) GameOverStart();
}

Task<> Game3DLoop::AddBlocks() {
  co_await RaiseRow();
  co_await FallAndEliminate();
}

void Game3DLoop::GameOverStart() {
  if (std::exchange(_is3DGameEnd, true)) return;
  MessageQueue::Post<GameMessage>(GameMessage::GameOverStart);
  MiniGames::Get().GameEnd();
}

void Game3DLoop::GameWinStart() {
  if (std::exchange(_is3DGameEnd, true)) return;
  Enter(GamesStatus::GameWinStart);
  RoundEnd::GameWin();
  MiniGames::Get().GameWin();
}

}  // namespace game
