#pragma once
#include "buses/Request.h"

namespace game {

// What a level with a goal says to its screen, beside what every round says (board/Requests.h).

struct PrepareLevel {  // its counters are set up, still unseen, and nothing can be touched
  static constexpr Wire wire = GameWire("LevelPrepare");
};
struct ShowLevelGoal {  // answered when the goal has gone to its place above the board
  static constexpr Wire wire = GameWire("LevelGoalStart", "LevelGoalEnd");
  bool isReplay = false;  // who begins again has seen it
};
struct ExplainLevel {  // a hint for somebody who meets such a level for the first time
  static constexpr Wire wire = GameWire("LevelTipsStart", "LevelTipsEnd");
};
struct LetPlay {
  static constexpr Wire wire = GameWire("LevelReady");
};
struct LandCollected {  // the last items are still flying to the goal
  static constexpr Wire wire = GameWire("LevelCollectStart", "LevelCollectEnd");
};
struct ClearAwayLevel {  // won: nothing can be touched, no warning is left
  static constexpr Wire wire = GameWire("LevelWon");
};
struct ShowWellDone {
  static constexpr Wire wire = GameWire("LevelOverStart", "LevelOverEnd");
};

}  // namespace game
