#pragma once
#include "base/Task.h"

namespace game {

// What happens each time the board has come to rest: combos and the slide's score are counted, the round is
// saved, and then ice and stones may come. The player may slide again as soon as the round is saved.
class IdleStep {
 public:
  static engine::Task<> DealWithCannotClear();
  // Board, score, counts and record, all in one step.
  static void SaveData();

 private:
  static void SpendFreeStep();
  static void CountCombo();
  static void ShowLevelUp();
};

}  // namespace game
