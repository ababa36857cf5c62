#pragma once
#include "base/Task.h"

namespace game {

class RoundSteps;
struct RoundStatus;

// What happens each time the board has come to rest: combos and the slide's score are counted, the round is
// saved, and then ice and stones may come. The player may slide again as soon as the round is saved.
class IdleStep {
 public:
  static engine::Task<> ComeToRest(RoundSteps& steps, RoundStatus& counts);
  // Board, score, counts and record, all in one step.
  static void SaveData();

 private:
  static void SpendFreeStep(RoundStatus& counts);
  static void CountCombo(RoundStatus& counts);
  static void ShowLevelUp(RoundSteps& steps);
};

}  // namespace game
