#pragma once
#include <vector>

#include "board/content/MiniGameData.h"
#include "modes/minigames/LeverDifficulty.h"
#include "modes/minigames/LeverStack.h"
#include "modes/minigames/LeverStreak.h"
#include "modes/minigames/MiniGameLevels.h"
#include "modes/minigames/MiniGameRhythm.h"
#include "state/MiniGameFacts.h"

namespace game {

// A round of a game with a lever: its stack, how hard it is, and what its end means for the next one.
class LeverRound {
 public:
  explicit LeverRound(const MiniGameOrder& order) : levels(order), _order(order) {}

  MiniGameLevels levels;
  LeverStack stack;
  LeverStreak streak;
  MiniGameRunTimeData figures;  // for the report of its end

  void Begin(MiniGameType game);
  void Won(MiniGameType game);
  void Lost() { _rhythm.Lost(); }

  const LeverDifficulty& Difficulty() const { return _difficulty; }
  float SinkSpeed(float timePassed, float rows) const {
    return _difficulty.SinkSpeed(timePassed, rows, streak.OfSpeed());
  }
  float SpecialShare(float timePassed) const {
    return _difficulty.SpecialShare(timePassed, streak.OfSpecials());
  }
  int LastDifficulty() const { return _rhythm.LastDifficulty(); }
  // What the player is told before the level that he is at; null when there is nothing.
  const MiniGameSkillDescriptionData* Hint(MiniGameType game);

 private:
  const MiniGameOrder& _order;
  static constexpr int hardest = 99;  // four ship, others may be downloaded
  MiniGameRhythm _rhythm{{"MiniGameInitBlocksManager", "MiniGameBlockStructManager"}, hardest};
  LeverDifficulty _difficulty{everyMiniGame.front(), 0, 1};
  std::vector<MiniGameSkillDescriptionData> _hints;
};

}  // namespace game
