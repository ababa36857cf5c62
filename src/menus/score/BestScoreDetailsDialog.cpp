#include "menus/score/BestScoreDetailsDialog.h"

#include <algorithm>

#include "app/Tools.h"
#include "board/round/RoundRestart.h"
#include "services/audio/ManagerAudio.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/scores/RoundScore.h"
#include "state/store/DayCounter.h"

namespace game {

using engine::Label;

namespace {

void Report(std::string_view action) {
  Reports::Get().Event("Best_Score_Board", engine::Json::Object({{"Action", action}}));
}

}  // namespace

void BestScoreDetailsDialog::Created() {
  // The first look of a day is a small celebration.
  DayCounter looks("BestScoreDetailsAnimationTimeStamp", DayCounter::millis);
  bool countsUp = looks.Today() == 0;
  if (countsUp) looks.Add();
  RoundScore& scores = RoundScore::Instance();
  scores.EndOldPeriods();
  Label* texts[] = {dailyBest.Get(), weeklyBest.Get(), monthlyBest.Get(), yearlyBest.Get(),
                    allTimeBest.Get()};
  for (auto [period, best] : scores.Bests().All()) {
    Label& text = *texts[static_cast<size_t>(period)];
    int shown = std::max(best, PlayerProfile::CurScore());
    text.Say(countsUp ? "0" : Tools::NumToStandard(shown));
    if (!countsUp) continue;
    auto tick = [isLoud = &text == allTimeBest.Get()] {
      if (isLoud) ManagerAudio::PlaySound("numChange");
    };
    Tools::NumChange(text, shown, 1, tick, true, nullptr);
  }
}

bool BestScoreDetailsDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "continue") {
    ContinueGame();
  } else if (operation == "new_game") {
    NewGame();
  } else {
    return NamedDialog::Operate(operation, argument);
  }
  return true;
}

void BestScoreDetailsDialog::ContinueGame() {
  Report("continue_button_click");
  Close();
}

void BestScoreDetailsDialog::NewGame() {
  if (!RoundRestart::Restart(AdPlace::MainGameReplay)) return;
  Report("new_game_button_click");
  Close();
}

}  // namespace game
