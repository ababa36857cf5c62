/*
 * Carries a round from the choice of its board through each slide, fall and rising row. The steps
 * change CurrentBoard first and only then await the request that shows the change, so the screen
 * follows the model. GameGlobals::Round holds the counters that these steps share, and both ways
 * of starting may wipe it, so what is to last in it has to be set afterwards. When the next row is
 * prepared depends on whether the line strategy is open: at once while a row rises, or later, when
 * the board has settled.
 */
#include "board/round/BlockModelManager.h"

#include "base/DateTime.h"
#include "board/Requests.h"
#include "board/clears/ClearBlocksManager.h"
#include "board/clears/Obstacles.h"
#include "board/model/BoardTables.h"
#include "board/model/CurrentBoard.h"
#include "board/modes/GameMode.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/LineStrategy.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/RoundReplay.h"
#include "board/round/ClearTipManager.h"
#include "board/round/RecordPlace.h"
#include "board/round/SavedRound.h"
#include "board/rows/ReadyBlocksManager.h"
#include "board/rows/RowGeneration.h"
#include "board/rows/RowSpecials.h"
#include "host/PlatformBridge.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/player/PlayerSwitches.h"
#include "state/scores/ScoreManager.h"

namespace game {

namespace {

constexpr int scoreWithoutIceTip = 4000;  // who has come that far knows ice

void MarkIceKnown() {
  // The better of the two scores decides: a best of 5000 with a current score of 0 marks the tip
  // as shown, while 3999 in both leaves it due.
  if (PlayerProfile::ShouldShowIceTip() &&
      std::max(PlayerProfile::BestScore(), PlayerProfile::CurScore()) >= scoreWithoutIceTip)
    PlayerProfile::MarkIceTipShown();
}

}  // namespace

bool BlockModelManager::IsContinueGame() {
  // A replay goes by its recording alone and never looks at the player's saved round.
  if (GameGlobals::IsReplaying) return RoundReplay::Get().GetOriginBlocks().has_value();
  return GameMode::Current().KeepsRound() && SavedRound::Load().has_value();
}

engine::Task<> BlockModelManager::StartGame() {
  std::optional<Board> board;
  // The first source that applies wins: the recording, a board that the mode brings, then the
  // saved round, which is left alone during the guide. If none gives a board, it stays empty and a
  // new round begins below.
  if (GameGlobals::IsReplaying) {
    board = RoundReplay::Get().GetOriginBlocks();
    PlayerProfile::SetCurScore(RoundReplay::Get().GetOriginScore());
  } else if (std::optional<Board> first = GameMode::Current().FirstBoard()) {
    board = first;
  } else if (!PlayerProfile::IsInGuide() && IsContinueGame()) {
    board = SavedRound::Load();
    SavedRound::RestoreCounts();
  }
  RowSpecials::SkipNeedlessDemonstration();
  GameGlobals::SlideStep = 0;
  _isInDanger = false;
  GameGlobals::HasRoundEnded = false;
  GameGlobals::IsMovieModeRunning = GameGlobals::IsReadyRowHeld = false;  // a restart may have cut it short
  ReadyBlocksManager::Instance().ClearData();

  RoundStatus& status = GameGlobals::Round;
  if (GameMode::Current().CountsForPlayer()) {
    if (!board) Reports::Get().RuleEvent("round_start");
    ++GameGlobals::SessionRoundCount;
  }
  if (status.rescues.freeSlides > 0) ++status.rescues.freeSlides;  // coming to rest will take one
  RowGeneration::SelectLengthRate(status.slides);
  MarkIceKnown();

  if (board) {
    ContinueGame(*board);
  } else {
    // Has to come before NewGame, which makes the first waiting rows: the recorder and the
    // strategy are then set to the new round already.
    if (!GameGlobals::IsReplaying) BeginRecordOfNewRound();
    NewGame();
  }
  _scoreBeforeSlide = PlayerProfile::CurScore();
  PlayerProfile::RoundStartSlideNumber = GameGlobals::Round.slides;
  if (board) board = CurrentBoard::GetBoard();  // without the kinds that are switched off today
  // An empty optional tells the screen that the round is new.
  co_await Ask(ShowBoard{std::move(board)});
}

void BlockModelManager::BeginRecordOfNewRound() {
  LineStrategy::Get().NewGame();
  RecordPlace::BeginRound();
  // No board and no score: the record begins from nothing, unlike the one in RecordFromHere.
  RoundRecorder::Get().Init(nullptr, 0);
}

void BlockModelManager::RecordFromHere() {
  // Board, score and waiting rows together describe this moment, so a record can begin in the
  // middle of a round.
  RoundRecorder::Get().Init(&CurrentBoard::GetBoard(), PlayerProfile::CurScore());
  RoundRecorder::Get().AddReadyBlocks(ReadyBlocksManager::Instance().GetReadyBlocksData());
}

void BlockModelManager::BeginNextRecord() {
  if (GameGlobals::IsReplaying) return;
  RecordPlace::BeginPart();
  // Each part counts its slides from 0 again.
  GameGlobals::SlideStep = 0;
  RecordFromHere();
}

void BlockModelManager::ContinueGame(const Board& board) {
  if (GameGlobals::IsReplaying) {
    GameGlobals::Round = {};  // the player's own round has nothing to say here
  } else if (GameMode::Current().KeepsRound()) {
    RecordPlace::BeginPart();
  }
  // Comes after the reset above, which would wipe it.
  GameGlobals::Round.bests.isFirstLook = true;
  PlayerProfile::UpdateActiveDay();
  ScoreManager::Instance().InitScore(true);
  ResetClearCombo();
  // The recorder gets the board as it was passed in, before PrepareContinuedBlocks may alter the
  // current one.
  RoundRecorder::Get().Init(&board, PlayerProfile::CurScore());
  CurrentBoard::SetBlocks(board);
  if (GameMode::Current().KeepsRound()) CurrentBoard::PrepareContinuedBlocks();

  ReadyBlocksManager& ready = ReadyBlocksManager::Instance();
  // A recorded round with the guide brings its waiting rows along; in other rounds they are set up
  // here.
  if (GameGlobals::IsReplaying && RoundReplay::Get().IsGameHaveGuide()) {
    ready.AddRange(RoundReplay::Get().GetCacheBlocks());
  } else {
    ready.InitReadyBlocks();
    ready.UpdateReadyBlocks();
  }
  Reports::Get().HostEvent("game_start_choose", engine::Json::Object({{"choose", 0}}));
  ClearTipManager::Instance().ResetClearTipTime();
  // Notes the level that the continued score stands for without a report, so that later only a
  // higher one is told.
  ReachLevel(false);
  ScoreManager::Instance().UpdateScore(false);
}

void BlockModelManager::NewGame() {
  PlayerSwitches::OfferVibration(VantorConfig::Instance().GetShakeSwitch());
  VantorConfig::Instance().SetDifficultyStrategyConfigNull();
  PlayerProfile::UpdateActiveDay();
  ResetClearCombo();
  PlayerProfile::ClearNewBest();
  // Wipes the counters of the last round, slides and rescues among them.
  GameGlobals::Round = {};
  ScoreManager::Instance().SaveTargetBestScore();
  // StartGame chose the rate by the slides of the round before; those are gone now, so it is
  // chosen again for 0.
  RowGeneration::SelectLengthRate(0);
  CurrentBoard::Reset();
  Obstacles::ResetObstacles();
  BoardScreen::Current().CloseRescueOffer();
  ReadyBlocksManager::Instance().ClearData();
  ReadyBlocksManager::Instance().UpdateReadyBlocks();
  ClearTipManager::Instance().ResetClearTipTime();
}

engine::Task<> BlockModelManager::MoveBlocks(Move move) {
  CountSlide();
  GameGlobals::HintSuspended = false;
  // Score and level are kept from before the slide, because the clears that follow may raise both.
  _scoreBeforeSlide = PlayerProfile::CurScore();
  _userMoveLevel = BoardTables::LevelForScore(_scoreBeforeSlide);
  rules::Slide(CurrentBoard::GetBoard(), move);
  co_await Ask(ShowSlide{move});
}

// The longer a round, the longer the blocks that come.
void BlockModelManager::CountSlide() {
  ++_slides;
  GameMode::Current().CountSlide();
  // Read only after the mode has counted, so that the length rate and the guide's report go by
  // this slide too.
  int slides = GameGlobals::Round.slides;
  RowGeneration::SelectLengthRate(slides);
  Reports::Get().GuideSteps(slides, Journey::Get().SlidesInLevel());
}

engine::Task<> BlockModelManager::FallBlocks() {
  std::vector<rules::Fall> falls = rules::DropBlocks(CurrentBoard::GetBoard());
  // Within the class the bare name means this method, so the request needs its namespace. Where
  // nothing falls, the screen isn't asked at all.
  if (!falls.empty()) co_await Ask(game::FallBlocks{std::move(falls)});
}

engine::Task<> BlockModelManager::AddBlocksToMap() {
  const GameMode& mode = GameMode::Current();
  Row row = mode.TakeRow();
  rules::Rise(CurrentBoard::GetBoard(), row);
  LineStrategy::Get().AddCurUpBlocksLineCount();
  // The strategy waits until the board has settled; the demonstration's rows can't.
  if (!LineStrategy::Get().IsStrategyOpen() || GameGlobals::IsMovieModeRunning) mode.PrepareRow();
  // Asked after the row has risen, since that rise may be what brought the stack to the top.
  // Replays are left out: their rows must stay as recorded.
  if (mode.HasSpecials() && !mode.HasGoal() && GameGlobals::IsMovieModeShowed && !GameGlobals::IsReplaying &&
      CurrentBoard::IsAtTop())
    ReadyBlocksManager::Instance().InsertGoldWhenDie();
  ++GameGlobals::Round.risenRows;
  co_await Ask(AddRow{std::move(row)});
}

void BlockModelManager::GenerateNextBlock() {
  LineStrategy& strategy = LineStrategy::Get();
  ReadyBlocksManager& ready = ReadyBlocksManager::Instance();
  bool isPrepared = GameGlobals::IsReplaying || GameGlobals::IsMovieModeRunning || PlayerProfile::IsInGuide();
  // Returns before AddCd, so a call in which the weapon makes the rows doesn't count there.
  // Replays, the demonstration and the guide skip this, as their rows are prepared.
  if (!isPrepared && strategy.IsCanUseWeapon()) return ready.UseWeaponGenerateBlocks("");
  strategy.AddCd();
  ready.UpdateReadyBlocks();
}

void BlockModelManager::PrepareNextRow() {
  LineStrategy& strategy = LineStrategy::Get();
  // With the strategy closed, AddBlocksToMap has already had the row prepared.
  if (!strategy.IsStrategyOpen()) return;
  ReadyBlocksManager& ready = ReadyBlocksManager::Instance();
  bool isPrepared = GameGlobals::IsReplaying || GameGlobals::IsReadyRowHeld || PlayerProfile::IsInGuide();
  // Rows that refill a low stack come without a slide: made to fit they would clear each other, again and
  // again, and the player would never have his turn.
  std::optional<std::string> weapon =
      isPrepared || IsNeedAddBlocks() ? std::nullopt : strategy.GetWeaponName();
  // Without a weapon, be it forbidden here or not offered by the strategy, the ordinary rows are
  // made.
  weapon ? ready.UseWeaponGenerateBlocks(*weapon) : ready.UpdateReadyBlocks();
}

void BlockModelManager::GenerateNextBlockInJourney() {
  // The same condition as in PrepareNextRow, and the counterpart of the one in AddBlocksToMap:
  // outside the demonstration just one of the two prepares the row.
  if (LineStrategy::Get().IsStrategyOpen()) GameMode::Current().PrepareRow();
}

bool BlockModelManager::IsNeedAddBlocks() {
  // A full board asks for no more rows; the round ends instead.
  if (!GameMode::Current().RefillsStack() || GameGlobals::IsMovieModeRunning || CheckGameOver()) return false;
  int height = CurrentBoard::StackHeight();
  // A rescue spares the player these rows for some slides, but an empty board would leave nothing to slide.
  if (height == 0 && !PlayerProfile::IsInGuide()) return true;
  // With a wanted height of 3, a stack of 2 asks for a row, but not while free slides are left.
  return GameGlobals::Round.rescues.freeSlides <= 0 &&
         height < RowGeneration::CurrentDifficulty(PlayerProfile::CurScore());
}

bool BlockModelManager::CheckGameOver() { return CurrentBoard::FreeRows() <= 0; }

void BlockModelManager::ReachLevel(bool isReported) {
  int level = BoardTables::LevelForScore(PlayerProfile::CurScore());
  int& reached = GameGlobals::Round.level;
  // The level only rises within a round. A jump from 2 to 5 is reported once, as 5, and a second
  // call with the same score does nothing.
  if (level <= reached) return;
  reached = level;
  if (isReported) Reports::Get().LevelReached(level);
}

void BlockModelManager::CountDanger() {
  RoundStatus& status = GameGlobals::Round;
  // The old state is swapped out for the new one, so both can be compared. Two checks at the top
  // and then one below it give two warnings and one survival.
  bool wasInDanger = std::exchange(_isInDanger, CurrentBoard::IsAtTop());
  if (_isInDanger) {
    ++status.rescues.warnings;
  } else if (wasInDanger) {
    ++status.rescues.survived;
  }
}

void BlockModelManager::AddClearType(std::string_view clearType, int combo) {
  RoundStatus& status = GameGlobals::Round;
  if (clearType == "A1") ++status.clearKinds.a1;
  if (clearType == "A2") ++status.clearKinds.a2;
  if (clearType == "B1") ++status.clearKinds.b1;
  if (clearType == "B2") ++status.clearKinds.b2;
  // This kind adds the whole combo, where the others add one: a combo of 3 counts 3 here, but 1
  // for "A1". An unknown kind counts nowhere.
  if (clearType == "C") status.clearKinds.c += combo;
}

void BlockModelManager::ResetClearCombo() { ClearBlocksManager::Instance().ResetClearCombo(); }

}  // namespace game
