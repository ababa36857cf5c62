#pragma once
#include <string_view>

#include "base/Clock.h"
#include "board/GamesStatus.h"
#include "board/rules/Block.h"
#include "scene/Component.h"

namespace game {

// Leads a round from one state to the next. It never draws and never waits for a clock: each step changes the
// board, asks the screen to show it, and goes on when the screen has answered. Every scene with a board has
// one; each kind of game has its own, which puts these steps in order.
class BaseGameLoop : public engine::Component {
 public:
  static BaseGameLoop* Current();  // of the scene that is played; null between two scenes
  GamesStatus Status() const { return gameStatus; }

  void Started() override;
  void EachFrame(double seconds) override;

  // --- what the player does ---
  virtual void ReceiveInput(const Move& move);
  virtual bool UserCanMove() const;
  virtual bool IsUsingTool() const { return gameStatus == GamesStatus::UseToolStart; }
  bool RecordCanPlay() const { return gameStatus == GamesStatus::Idle; }
  bool IsDieStatus() const;
  void GameRestart();
  void GameOverRestart();
  void UseToolStart();

  // --- answers of the screen ---
  void UIInitEnd() { UIInit = true; }
  void BlockInitEnd() { BlockInit = true; }
  virtual void GameOverEnd();
  virtual void ChangeBlockType(const Block& /*changed*/) {}
  // All others let the step go on that waits for them. An answer that comes twice, or after a restart, finds
  // nobody waiting and does nothing.
  void Answered(std::string_view command);

  // The clear reports these itself.
  void EliminateStart() { Enter(GamesStatus::EliminateStart); }
  void EliminateEnd() { Enter(GamesStatus::EliminateEnd); }

 protected:
  bool DataInit = false, UIInit = false, BlockInit = false;
  GamesStatus gameStatus = GamesStatus::InitStart;

  // --- what each kind of game decides ---
  virtual void Init() {}
  virtual engine::Task<> GameStart(bool /*isRestart*/) { co_return; }
  virtual engine::Task<> MoveEndAction() { co_return; }  // after a slide
  virtual engine::Task<> UseTool() { co_return; }
  virtual void GameSecondChanceStart();
  virtual void GameOverStart();
  virtual engine::Task<> BeforeFall() { co_return; }
  virtual engine::Task<> BeforeEliminate() { co_return; }

  // --- steps ---
  void Enter(GamesStatus status);
  engine::ConditionWait Reach(GamesStatus status) {
    return engine::Until([this, status] { return gameStatus == status; });
  }
  void StartGame();
  void SplashStart();
  void Move(const game::Move& move);
  // Blocks fall and full rows go until nothing moves any more.
  engine::Task<> FallAndEliminate();
  // The waiting row comes in below and the board rises. Nothing happens when the stack reaches the top
  // already.
  engine::Task<> RaiseRow();
  void Idle();

 private:
  engine::Tasks _commandLoop{engine::Phase::Awaits};
  bool _hasSlid = false;  // on this board, since it was opened

  engine::Task<> CommandRun();
  void BeginRound(bool isRestart);
  void CheckCanFallOrEliminate();
};

}  // namespace game
