#pragma once
#include "modes/level/PlayedLevel.h"

namespace game {

class DailyProgress;

// The daily level on the board: gems to collect, in the order of the day.
class DailyPuzzle final : public PlayedLevel {
 public:
  explicit DailyPuzzle(DailyProgress& progress) : _progress(progress) {}

  bool isLesson = false;  // it shows how such levels are played; also while its end is celebrated

  bool IsFirstSteps() override { return isLesson; }
  bool DrawGold() override;
  void GoldRowMade() override;
  void BoardRests() override;

 protected:
  std::unique_ptr<GoalRows> MakeRows() override;
  int ChooseScript() override;

 private:
  DailyProgress& _progress;
};

}  // namespace game
