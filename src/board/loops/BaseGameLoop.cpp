#include "board/loops/BaseGameLoop.h"

#include "base/Failure.h"
#include "base/Log.h"
#include "board/BoardModel.h"
#include "board/clears/EliminateManager.h"
#include "board/loops/ModelAcceptor.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/RoundReports.h"
#include "board/round/BlockModelManager.h"
#include "board/round/ClearTipManager.h"
#include "board/round/IdleStep.h"
#include "board/round/RoundEnd.h"
#include "board/round/SecondChanceController.h"
#include "buses/CommandQueue.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"

using engine::Task;

namespace game {

BaseGameLoop* BaseGameLoop::Current() { return ModelAcceptor::GameLoop(); }

void BaseGameLoop::Started() {
  ModelAcceptor::Register(*this);
  GameGlobals::MiniGameSlideCount = GameGlobals::MiniGameClearedLines = 0;
  _commandLoop.Start(CommandRun());
  Init();
  DataInit = true;
  BeginRound(false);
}

void BaseGameLoop::EachFrame(double seconds) {
  if (!GameGlobals::IsGameScene5()) GameGlobals::CurGameStatus.InningTime += static_cast<float>(seconds);
  ClearTipManager::Instance().CheckClearTip(seconds);
}

// A command that fails is dropped; the round goes on with the next one.
Task<> BaseGameLoop::CommandRun() {
  for (;;) {
    co_await engine::NextFrame();
    try {
      CommandQueue::DispatchNow();
    } catch (...) {
      engine::Log::Error("A command has failed: {}", engine::FailureText());
    }
  }
}

// Whatever the old round was still waiting for is forgotten.
void BaseGameLoop::BeginRound(bool isRestart) {
  StopRoutines();
  Run(GameStart(isRestart));
}

void BaseGameLoop::GameRestart() {
  RoundEnd::GameRestart();
  BeginRound(true);
}

void BaseGameLoop::GameOverRestart() {
  RoundEnd::GameOverRestart();
  BeginRound(true);
}

bool BaseGameLoop::UserCanMove() const {
  return gameStatus == GamesStatus::Idle && !GameGlobals::IsReplaying;
}

bool BaseGameLoop::IsDieStatus() const {
  return gameStatus == GamesStatus::GameOverStart || gameStatus == GamesStatus::GameOverEnd;
}

void BaseGameLoop::ReceiveInput(const game::Move& move) {
  if (gameStatus == GamesStatus::Idle && BoardModel::IsWayFree(move)) return Move(move);
  LogHelper::Log("BaseGameLoopResetUIBlock");
  BlockModelManager::Instance().ResetUIBlock(move.cell);
}

void BaseGameLoop::Move(const game::Move& move) {
  if (!GameGlobals::IsReplaying && !PlayerProfile::IsInGuide()) ++GameGlobals::SlideStep;
  RoundRecorder::Get().Slide(GameGlobals::SlideStep, move);
  LogHelper::LogFormat("BaseGameLoopmove data: x 偏移量:{} y 偏移量: {} position:{}", move.dx, move.dy,
                       move.cell);
  Enter(GamesStatus::MoveStart);
  ClearTipManager::Instance().PlayerHasSlid(move.cell);
  BlockModelManager::Instance().MoveBlocks(move);
  if (!std::exchange(_hasSlid, true)) RoundReports::Get().HostEvent("slide_block_first");
  Run(MoveEndAction());
}

void BaseGameLoop::Enter(GamesStatus status) {
  gameStatus = status;
  LogHelper::LogFormat("BaseGameLoop{}", NameOf(status));
}

void BaseGameLoop::Answered(std::string_view command) {
  struct Answer {
    std::string_view name;
    GamesStatus from, to;
  };
  using S = GamesStatus;
  static constexpr Answer answers[] = {
      {GameCommand::SplashAnimationEnd, S::SplashStart, S::SplashEnd},
      {GameCommand::BestScoreBoardEnd, S::BestScoreBoardStart, S::BestScoreBoardEnd},
      {GameCommand::GameStartEnd, S::GameStartStart, S::GameStartEnd},
      {BlocksCommand::BlocksMoveEnd, S::MoveStart, S::MoveEnd},
      {BlocksCommand::BlocksMoveCancelEnd, S::CancelMoveStart, S::CancelMoveEnd},
      {BlocksCommand::BlocksFallEnd, S::FallStart, S::FallEnd},
      {BlocksCommand::BlocksEliminateEnd, S::EliminateStart, S::EliminateEnd},
      {BlocksCommand::BlocksGenerateEnd, S::GenerateStart, S::GenerateEnd},
      {BlocksCommand::BlocksRiseEnd, S::RiseStart, S::RiseEnd},
      {GameCommand::GuidePauseEnd, S::GamePauseStart, S::GamePauseEnd},
      {GameCommand::IdleEffectEnd, S::IdleEffectStart, S::Idle},
      {EffectCommand::UseToolEffectEnd, S::UseToolStart, S::UseToolEnd},
      {GameCommand::GameSecondChanceEnd, S::GameSecondChanceStart, S::GameSecondChanceEnd},
      {GameCommand::GameWinEnd, S::GameWinStart, S::GameWinEnd},
  };
  for (const Answer& answer : answers)
    if (command == answer.name && gameStatus == answer.from) return Enter(answer.to);
}

void BaseGameLoop::UseToolStart() {
  Enter(GamesStatus::UseToolStart);
  Run(UseTool());
}

void BaseGameLoop::StartGame() {
  Enter(GamesStatus::GameStartStart);
  BlockModelManager::Instance().StartGame();
}

void BaseGameLoop::SplashStart() {
  Enter(GamesStatus::SplashStart);
  BlockModelManager::Instance().SplashAnimationStart();
}

Task<> BaseGameLoop::FallAndEliminate() {
  while (gameStatus != GamesStatus::FallAndEliminateEnd) {
    co_await BeforeFall();
    Enter(GamesStatus::FallStart);
    if (BlockModelManager::Instance().FallBlocks()) co_await Reach(GamesStatus::FallEnd);
    Enter(GamesStatus::FallEnd);
    if (BoardModel::HasFullRow()) {
      co_await BeforeEliminate();
      co_await EliminateManager::Instance().BlocksEliminate(*this);
    }
    CheckCanFallOrEliminate();
  }
}

void BaseGameLoop::CheckCanFallOrEliminate() {
  if (!BoardModel::CanAnyBlockFall() && !BoardModel::HasFullRow()) Enter(GamesStatus::FallAndEliminateEnd);
}

Task<> BaseGameLoop::RaiseRow() {
  BlockModelManager& round = BlockModelManager::Instance();
  if (round.CheckGameOver()) co_return;
  Enter(GamesStatus::GenerateStart);
  round.AddBlocksToMap();
  co_await Reach(GamesStatus::GenerateEnd);
  Enter(GamesStatus::RiseStart);
  round.Rise();
  co_await Reach(GamesStatus::RiseEnd);
}

// The player may slide while the rest of the step (ice, stones and their effects) still runs.
void BaseGameLoop::Idle() {
  Run(IdleStep::DealWithCannotClear());
  Enter(GamesStatus::Idle);
}

void BaseGameLoop::GameSecondChanceStart() {
  Enter(GamesStatus::GameSecondChanceStart);
  SecondChanceController::Instance().GrayBlockEffStart();
}

void BaseGameLoop::GameOverStart() {
  Enter(GamesStatus::GameOverStart);
  RoundEnd::DealWithGameOver();
}

void BaseGameLoop::GameOverEnd() {
  RoundEnd::GameOver();
  Enter(GamesStatus::GameOverEnd);
}

}  // namespace game
