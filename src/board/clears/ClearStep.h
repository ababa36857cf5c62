#pragma once
#include <vector>

#include "app/Singleton.h"
#include "base/Task.h"
#include "board/clears/SpecialEffects.h"

namespace game {

class BaseGameLoop;
struct RoundStatus;

// One clear from beginning to end: the full rows go from the board, the special blocks in them act, the
// screen shows it, and the score grows. A round's loop waits for it.
class ClearStep : public Singleton<ClearStep> {
 public:
  engine::Task<> ClearFullRows(BaseGameLoop& gameLoop);
  // Without score: the highest row, or the blocks in these cells.
  engine::Task<> ClearTopRow(BaseGameLoop& gameLoop);
  engine::Task<> RemoveCells(std::vector<int> cells);

  // How well a new player does in the first round.
  static void KeepFirstRoundClears(const RoundStatus& counts);

  // Scores that fly in a goal level; it is won when the last has landed.
  void ForgetFlyingScores() { _flyingScores = 0; }
  bool HaveScoresLanded() const { return _flyingScores <= 0; }

 private:
  int _flyingScores = 0;
  bool _isFirstClear = true;
  SpecialEffects _effects;

  static void ScoreForPlayer(BaseGameLoop& gameLoop, RoundStatus& counts, int score, int frozen);
  void CountShake(RoundStatus& counts) const;
  engine::Task<> LetScoreFly(int score, int frozen);
  void ScoreForGoal(BaseGameLoop& gameLoop, int score, int frozen, int rows);
};

}  // namespace game
