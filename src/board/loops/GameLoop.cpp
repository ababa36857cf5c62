#include "board/loops/GameLoop.h"

#include <algorithm>

#include "board/Announcements.h"
#include "board/Requests.h"
#include "board/clears/ClearStep.h"
#include "board/model/CurrentBoard.h"
#include "board/model/PlayedRound.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/LineStrategy.h"
#include "board/neighbours/RoundReplay.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/BestScores.h"
#include "board/round/Growth.h"
#include "board/round/GuidedRound.h"
#include "board/round/RecordPlace.h"
#include "board/round/RoundEnd.h"
#include "board/round/SavedRound.h"
#include "board/round/SecondChanceController.h"
#include "board/rows/RowGeneration.h"
#include "board/rows/RowHardness.h"
#include "board/rows/RowSpecials.h"
#include "board/rows/SpecialsPlan.h"
#include "board/rows/WaitingRows.h"
#include "buses/Announce.h"
#include "host/PlatformBridge.h"
#include "state/Announcements.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/neighbours/ToolBox.h"
#include "state/scores/RoundScore.h"
#include "state/store/LifeTotal.h"

using engine::Seconds;
using engine::Task;

namespace game {

namespace {

// The player has just opened the game, reads of a new mode, or is back on the page from which he left the
// board.
bool IsPageOverBoard() { return GameGlobals::IsColdStartHomeMainPage || BoardScreen::Current().IsCovered(); }

}  // namespace

void GameLoop::Init() {
  SecondChanceController::Instance().Init();
  MiniGames::Get().ReportFavourite();
}

// For another mode, perhaps in the middle of a slide.
void GameLoop::Destroyed() { LifeTotal::TakeBack(); }

Task<> GameLoop::GameStart(bool isRestart) {
  co_await ScreenReady();
  Enter(GamesStatus::InitEnd);
  // What a round begins with is for the player to see and hear, and some of it comes only once a day.
  co_await engine::Until([] { return !IsPageOverBoard(); });
  Grow();
  bool isContinue = RoundSteps::FindRoundToContinue();
  if (!isContinue) {
    co_await SplashStart();
    co_await ShowGoal();
  }
  LineStrategy::Get().GameStart(isContinue);
  GameGlobals::HasGameStarted = true;
  co_await StartGame();

  co_await FallAndEliminate();
  if (!isContinue) {
    MiniGames::Get().RoundBegins();
    co_await InitStartBlocks();
  }
  // A record that begins in mid-round brings its waiting rows along: they rise after its slides, not before.
  if (!GameGlobals::IsReplaying || !RoundReplay::Get().BeginsInMidRound()) co_await Recover();
  bool isOver = CurrentBoard::IsFull();
  Reports::Get().AppOpened(isRestart, isOver);
  if (isOver) {
    co_await LoseRound();
  } else {
    BoardEffects::Current().ShowMovieStepEff();  // when the player was called away from it
    Idle();
    if (isContinue && !GameGlobals::IsReplaying) ToolBox::Get().GoOn();
  }
  if (GameGlobals::IsReplaying) Tell(PlayRecord{});
}

// The best score that is within reach this time.
Task<> GameLoop::ShowGoal() {
  if (!bestScores->isOn) co_return;
  Enter(GamesStatus::BestScoreBoardStart);
  std::optional<ShowBestScoreGoal> goal = RoundScore::Instance().TakeGoalToShow();
  if (!goal) co_return;
  co_await Ask(std::move(*goal));
  Enter(GamesStatus::BestScoreBoardEnd);
}

// The player has grown: from this round on the board is set up for the new level.
void GameLoop::Grow() {
  if (!growthPlan->isOn) return;
  int level = Growth::BeginRound(PlayerProfile::TotalRemoveLine()).level;
  if (PlayerProfile::GrowthLevel() >= level) return;
  PlayerProfile::SetGrowthLevel(level);
  Reports::Get().GrowthOfRows();
  PlatformBridge::SetCustomUserPropertyDouble("growth_level", level);
  Reports::Get().TopicEvent("topic-8idpl9i1r", "growth_modify", std::to_string(level));
}

Task<> GameLoop::InitStartBlocks() {
  int rows = 1;
  const PlayedRound::Player player = PlayedRound::Current().player;
  if (!player.isInGuide) {
    int grown = growthPlan->isOn ? Growth::Setup().rows.atStart : 0;
    if (grown >= 1) {
      rows = grown;
    } else if (rowHardness->isOn) {
      rows = RowGeneration::WantedHeight(player);
      if (rows <= 0) rows = 2;
    }
  }
  for (int i = 0; i < std::min(rows, CurrentBoard::Rows() - 1); ++i) co_await AddBlocks();
}

Task<> GameLoop::MoveEndAction() {
  PlayerProfile::AddSlideAfterGuide();
  _hasCleared = false;
  co_await FallAndEliminate();
  if (!_demonstration.WasShown()) co_await Demonstrate();
  if (!_demonstration.isRunning) co_await AddBlocks();
  co_await Recover();

  MiniGames::Get().SlideIsOver();
  CountClears();
  ClearStep::KeepFirstRoundClears(counts);
  if (CurrentBoard::IsFull()) {
    SavedRound::Save(false);
    counts.Store();
    co_await OfferSecondChance();
    co_await RecoverTo(2);
  }
  if (CurrentBoard::FreeRows() == 1) ++counts.emergencies;
  if (CurrentBoard::IsFull()) {
    RoundEnd::SaveLostRound(counts);
    GameOverEnd();
  } else {
    if (Tutorial::Get().NeedsIdleDelay()) co_await Seconds(1);
    Announce(RoundProgressed{RoundProgressed::By::Score});
    co_await IdleOrEffectStart();
  }
}

void GameLoop::CountClears() {
  if (_hasCleared) ++counts.clearingSlides;
  counts.clearStreaks.AddSlide(_hasCleared);
  counts.heights.push_back(CurrentBoard::StackHeight());
}

Task<> GameLoop::IdleOrEffectStart() {
  // The round that Idle saves knows of it already: nobody is praised again after a restart. While a hand
  // shows the player something, the praise waits for his next slide.
  bool hasBeatenBest =
      bestScores->isOn && !_demonstration.isRunning && RoundScore::Instance().TakeBeatenBest();
  Idle();
  if (!hasBeatenBest) co_return;
  Enter(GamesStatus::IdleEffectStart);
  co_await RoundScore::Instance().Celebrate();
  if (gameStatus == GamesStatus::IdleEffectStart) Enter(GamesStatus::Idle);
}

Task<> GameLoop::AddBlocks() {
  if (GuidedRound::LeavesBoardEmpty() || CurrentBoard::IsFull()) co_return;
  co_await RaiseRow();
  co_await FallAndEliminate();
  steps.PrepareNextRow();
  TellStep("AddBlocksEnd");
}

Task<> GameLoop::Recover() {
  while (!GuidedRound::LeavesBoardEmpty() && steps.IsStackLow()) co_await AddBlocks();
  TellStep("RecoverEnd");
}

Task<> GameLoop::RecoverTo(int rows) {
  while (!GuidedRound::LeavesBoardEmpty() && CurrentBoard::StackHeight() < rows) co_await AddBlocks();
}

Task<> GameLoop::Demonstrate() {
  PlayedRound round = PlayedRound::Current();
  if (round.isReplaying || !RowSpecials::IsNewSpecialMode() ||
      round.player.rounds < specialsPlan->demonstrationRound - 1 ||
      counts.slides < specialsPlan->demonstrationSlide || round.player.isInGuide)
    co_return;
  RecordPlace::Cancel();
  _demonstration.Begin();
  BoardEffects::Current().ShowMascot(MascotFeeling::Waving);  // look here!
  co_await Seconds(0.6);
  while (CurrentBoard::StackHeight() > 2 && !CurrentBoard::IsFull()) co_await AddBlocks();
  WaitingRows::Instance().PutSingleBlock();
  _demonstration.LayRows();
  for (int i = 0; i <= Demonstration::rows; ++i) co_await RaiseRow();
  co_await FallAndEliminate();
  BoardEffects::Current().ShowMovieStepEff();
  TellStep("MovieModeEnd");
}

Task<> GameLoop::BeforeEliminate() {
  _hasCleared = true;
  if (!PlayerProfile::IsInGuide() || !Tutorial::Get().IsPauseStep(PlayerProfile::GuideStep())) co_return;
  co_await Show(GamesStatus::GamePauseStart, PauseForGuide{}, GamesStatus::GamePauseEnd);
}

Task<> GameLoop::UseTool() {
  ToolBox::Get().EndUsing();
  _hasCleared = false;
  co_await FallAndEliminate();
  if (CurrentBoard::StackHeight() == 0) {
    if (!_demonstration.isRunning) co_await AddBlocks();
    co_await Recover();
  }
  MiniGames::Get().SlideIsOver();
  if (_hasCleared) ++counts.clearingSlides;
  if (Tutorial::Get().NeedsIdleDelay()) co_await Seconds(1);
  if (CurrentBoard::FreeRows() == 1) ++counts.emergencies;
  co_await Seconds(0.8);
  Announce(OfferTools{"after_get"});
  // What a tool has done can't be played again, but what comes after it can.
  steps.BeginNextRecord();
  co_await IdleOrEffectStart();
}

}  // namespace game
