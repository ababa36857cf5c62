#pragma once

namespace game {

// What is counted in one goal level, from its start to its end.
struct BaseGameData {
  int CurLevelScore = 0, TotalCombo = 0, TotalEliminateLines = 0, SlideNumber = 0;
  int UseSecondChanceCount = 0, ShowSecondChanceCount = 0;
  int CurBlockCount = 0;  // blocks that have risen
};

}  // namespace game
