#pragma once
#include "canvas/Label.h"
#include "services/dialogs/NamedDialog.h"

namespace game {

// The board of the player's five bests, from today's to the best ever. The running round counts already. Once
// a day the numbers count up.
class BestScoreDetailsDialog : public NamedDialog {
 public:
  engine::Ref<engine::Label> dailyBest, weeklyBest, monthlyBest, yearlyBest, allTimeBest;
  Fields(dailyBest, weeklyBest, monthlyBest, yearlyBest, allTimeBest)

  void Created() override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "continue", "new_game"

 private:
  void ContinueGame();
  void NewGame();
};

}  // namespace game
