#pragma once
#include "board/loops/BaseGameLoop.h"

namespace game {

class PlayedLevel;

// Leads through a level with a goal. Its own rows rise first; then, after each slide, one more row and as
// many as the stack lacks, until the goal is reached or the stack reaches the top.
class LevelLoop : public BaseGameLoop {
 public:
  void Created() override;
  void EachFrame(double seconds) override;
  void WinAtOnce();  // for testers

 protected:
  // --- what each kind of level decides ---
  virtual PlayedLevel& Level() = 0;
  virtual void Prepare(bool isReplay) = 0;  // goal, rows and counts
  virtual engine::Task<> LayFirstRows(bool isReplay) = 0;
  virtual void Begun() {}       // the player may slide
  virtual void SlideEnded() {}  // and may slide again
  // The goal is reached. The level is the player's from now on, whatever becomes of the game: it is stored
  // here, and shown afterwards.
  virtual void CountWin() = 0;
  virtual engine::Task<> Won() = 0;  // the board is cleared away
  virtual engine::Task<> Lost() = 0;

  void Init() override;
  engine::Task<> MoveEndAction() override;
  void GameOverEnd() override { Enter(GamesStatus::GameOverEnd); }

  // --- steps ---
  void Begin(bool isReplay);  // whatever was going on is forgotten
  engine::Task<> Splash();
  engine::Task<> RaiseOwnRow();  // nothing falls yet
  engine::Task<> AddRow();
  engine::Task<> RefillTo(int rows);
  // Blocks fall and full rows go; when that reaches the goal, the level is won.
  engine::Task<> Settle();
  bool IsDecided() const;  // it is won
  engine::Task<> Win();

 private:
  engine::Task<> Play(bool isReplay);
};

}  // namespace game
