#include "modes/daily/DailyPuzzle.h"

#include "modes/daily/DailyProgress.h"
#include "modes/daily/DailyRound.h"
#include "state/neighbours/Reports.h"

namespace game {

std::unique_ptr<GoalRows> DailyPuzzle::MakeRows() {
  return std::make_unique<DailyRows>(DailyProgress::Instance().Tuning());
}
int DailyPuzzle::ChooseScript() { return DailyRound::Instance().ChooseScript(); }

bool DailyPuzzle::DrawGold() { return !isLesson && PlayedLevel::DrawGold(); }
void DailyPuzzle::GoldRowMade() {
  PlayedLevel::GoldRowMade();
  Reports::Get().RuleEvent("dc_golden_block_fit_generate");
}

void DailyPuzzle::BoardRests() {
  PlayedLevel::BoardRests();
  if (!isLesson) return;
  int collected = HowFar().total - HowFar().missing;
  using Step = DailyReports::Step;
  if (collected > 0)
    DailyProgress::Instance().reports.Took(collected > 2 ? Step::tutorial_collect_3
                                                         : Step::tutorial_collect_1);
}

}  // namespace game
