#include "modes/daily/DailyLoop.h"

#include "base/Clock.h"
#include "board/model/CurrentBoard.h"
#include "board/round/AdBreak.h"
#include "buses/Announce.h"
#include "host/neighbours/Screens.h"
#include "modes/Announcements.h"
#include "modes/daily/DailyProgress.h"
#include "modes/daily/DailyRound.h"
#include "modes/level/LevelRequests.h"
#include "state/GameGlobals.h"

using engine::Task;

namespace game {

namespace {

DailyProgress& Progress() { return DailyProgress::Instance(); }
DailyRound& Round() { return DailyRound::Instance(); }

// The result, after an ad when one is due.
void ShowResult(AdPlace place, std::string_view dialog) {
  AdBreak::Before(Ads::Get().TakeAdTurn(InterAdEntrance::RoundOver), place, "daily_challenge",
                  [dialog = std::string(dialog)] { Screens::Get().Open(dialog); });
}

}  // namespace

void DailyLoop::Created() {
  LevelLoop::Created();
  On<EnterDailyLevel>(Owner(), [this](const EnterDailyLevel& level) { EnterLevel(level.place, false); });
  On<ReplayDailyLevel>(Owner(), [this] { EnterDaysLevel(true); });
}

PlayedLevel& DailyLoop::Level() { return Round().played; }

Task<> DailyLoop::GameStart(bool) {
  co_await ScreenReady();
  EnterDaysLevel(false);
}

void DailyLoop::EnterDaysLevel(bool isReplay) { EnterLevel(Progress().TakeLevel(), isReplay); }

void DailyLoop::EnterLevel(int place, bool isReplay) {
  if (place < 0) return Screens::Get().Open("UpgradeGameTipDialog");  // a newer game would know it
  _chosen = place;
  Begin(isReplay);
}

void DailyLoop::Prepare(bool) {
  GoalLevel::Choose("LevelSystem");
  Round().Begin(_chosen);
}

Task<> DailyLoop::LayFirstRows(bool isReplay) {
  if (!isReplay) co_await Splash();
  for (int row = 0; row < Level().PictureRows(); ++row) co_await RaiseOwnRow();
  Enter(GamesStatus::MoveEnd);
  co_await Settle();
}

void DailyLoop::Begun() { Round().Begun(); }

// The first stone may come with any row.
void DailyLoop::SlideEnded() {
  if (!Progress().IsLesson() && CurrentBoard::FindTopStone() >= 0) Run(Ask(ExplainLevel{}));
}

void DailyLoop::CountWin() { Progress().IsLesson() ? Round().EndLesson() : Round().Won(); }

Task<> DailyLoop::Won() {
  Ads::Get().RoundIsOver();
  if (Level().IsFirstSteps()) {
    Progress().reports.Took(DailyReports::Step::level_1_enter);
    EnterDaysLevel(false);
    co_return;
  }
  GameGlobals::HasRoundEnded = true;
  ShowResult(AdPlace::DailyLevelPassed, "LevelSystemLimitPassDialog");
}

Task<> DailyLoop::Lost() {
  Ads::Get().RoundIsOver();
  GameGlobals::HasRoundEnded = true;
  Round().Lost();
  Screens::Get().Open("LevelSystemLimitOverDialog");
  co_return;
}

}  // namespace game
