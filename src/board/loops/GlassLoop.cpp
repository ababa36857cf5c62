#include "board/loops/GlassLoop.h"

#include "board/Requests.h"
#include "board/clears/Obstacles.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/Tutorial.h"
#include "state/LogHelper.h"
#include "state/neighbours/MiniGames.h"

using engine::Task;

namespace game {

void GlassLoop::Init() { MiniGames::Get().Begin(); }

Task<> GlassLoop::GameStart(bool) {
  co_await ScreenReady();
  Enter(GamesStatus::InitEnd);
  CurrentBoard::Reset();
  Obstacles::ResetObstacles();
  MiniGames::Get().PrepareRows();
  // The first two rows stay as they rose.
  co_await RaiseRow();
  co_await RaiseRow();
  // A slide that was made in time is settled first: its rows still count.
  MiniGames::Get().WhenTimeIsUp([loop = engine::Ref<GlassLoop>(this)] {
    if (loop && loop->gameStatus == GamesStatus::Idle) loop->Run(loop->End());
  });
  Idle();
}

void GlassLoop::ReceiveInput(const game::Move& move) {
  _isOver || MiniGames::Get().IsTimeUp() ? Refuse(move) : BaseGameLoop::ReceiveInput(move);
}

Task<> GlassLoop::MoveEndAction() {
  co_await FallAndEliminate();
  do {  // an empty board would leave nothing to slide
    if (IsDecided()) co_return co_await End();
    co_await AddBlocks();
  } while (CurrentBoard::StackHeight() == 0);
  TellStep("RecoverEnd");
  if (!IsDecided() && Tutorial::Get().NeedsIdleDelay()) co_await engine::Seconds(1);
  if (IsDecided()) co_return co_await End();
  Idle();
}

bool GlassLoop::IsDecided() {
  return MiniGames::Get().IsWon() || MiniGames::Get().IsTimeUp() || CurrentBoard::IsFull();
}

Task<> GlassLoop::End() { return MiniGames::Get().IsWon() ? WinRound() : LoseRound(); }

Task<> GlassLoop::AddBlocks() {
  co_await RaiseRow();
  co_await FallAndEliminate();
  TellStep("AddBlocksEnd");
}

Task<> GlassLoop::LoseRound() {
  if (std::exchange(_isOver, true)) co_return;
  LogHelper::LogFormat("GameOverStartGamesStatus:{}", NameOf(gameStatus));
  MiniGames::Get().Lost();
  Enter(GamesStatus::GameOverStart);
  co_await Ask(ShowLoss{});
  Enter(GamesStatus::GameOverEnd);
}

Task<> GlassLoop::WinRound() {
  if (std::exchange(_isOver, true)) co_return;
  LogHelper::LogFormat("GameOverStartGamesStatus win:{}", NameOf(gameStatus));
  MiniGames::Get().Won();
  co_await Show(GamesStatus::GameWinStart, ShowWin{}, GamesStatus::GameWinEnd);
}

}  // namespace game
