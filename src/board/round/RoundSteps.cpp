/*
 * Carries out the steps of a round on one shared board: a step changes the board first and then
 * waits through Ask until the screen has shown it. StartGame chooses between a replayed board, the
 * mode's own, a saved one and an empty one, and goes on to ContinueGame or NewGame. After that the
 * slide, the falls and the rising row are linked by _slid, which follows the player's block from
 * the slide on to tell how its row was filled. The score and level from before the slide are kept
 * too, so that a gain can be told afterwards.
 */
#include "board/round/RoundSteps.h"

#include <algorithm>

#include "base/DateTime.h"
#include "board/Requests.h"
#include "board/clears/Combo.h"
#include "board/clears/Obstacles.h"
#include "board/model/BoardTables.h"
#include "board/model/CurrentBoard.h"
#include "board/model/PlayedRound.h"
#include "board/modes/GameMode.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/LineStrategy.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/RoundReplay.h"
#include "board/round/MoveHints.h"
#include "board/round/RecordPlace.h"
#include "board/round/SavedRound.h"
#include "board/rows/BlockLengths.h"
#include "board/rows/RowGeneration.h"
#include "board/rows/RowHardness.h"
#include "board/rows/RowSpecials.h"
#include "board/rows/WaitingRows.h"
#include "host/PlatformBridge.h"
#include "host/Vibrations.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"
#include "state/neighbours/Reports.h"
#include "state/player/PlayerSwitches.h"
#include "state/scores/RoundScore.h"

namespace game {

namespace {

constexpr int scoreWithoutIceTip = 4000;  // who has come that far knows ice

// The higher of the two scores decides: a best of 3900 with a current score of 4000 marks the tip
// as shown.
void MarkIceKnown() {
  if (PlayerProfile::ShouldShowIceTip() &&
      std::max(PlayerProfile::BestScore(), PlayerProfile::CurScore()) >= scoreWithoutIceTip)
    PlayerProfile::MarkIceTipShown();
}

}  // namespace

bool RoundSteps::FindRoundToContinue() {
  if (GameGlobals::IsReplaying) return RoundReplay::Get().FirstBoard().has_value();
  return GameMode::Current().KeepsRound() && SavedRound::Load().has_value();
}

engine::Task<> RoundSteps::StartGame() {
  _demonstration.End();
  std::optional<Board> board;
  const bool isReplaying = GameGlobals::IsReplaying;
  // The order is the priority: a replay wins over the mode's own board, and that over a saved
  // round. In the guide no saved round is looked for.
  if (isReplaying) {
    board = RoundReplay::Get().FirstBoard();
    PlayerProfile::SetCurScore(RoundReplay::Get().FirstScore());
  } else if (std::optional<Board> first = GameMode::Current().FirstBoard()) {
    board = first;
  } else if (!PlayerProfile::IsInGuide() && FindRoundToContinue()) {
    board = SavedRound::Load();
    // Has to follow the demonstration's End above, because it may set the demonstration running
    // again.
    SavedRound::RestoreCounts(_counts);
  }
  RowSpecials::SkipNeedless(_demonstration);
  GameGlobals::SlideStep = 0;
  // A continued round that still stands at the top therefore counts a new warning when it next
  // comes to rest.
  _isInDanger = false;
  GameGlobals::HasRoundEnded = false;
  _waiting.ClearData();

  // With the count at 2, a continued round leaves it at 2 and a new one makes it 3; with the count
  // at 0, a continued round makes it 1.
  if (GameMode::Current().CountsForPlayer()) {
    if (!board) Reports::Get().RuleEvent("round_start");
    // A round that the player comes back to from another mode is still the same one.
    if (!board || GameGlobals::SessionRoundCount == 0) ++GameGlobals::SessionRoundCount;
  }
  // A saved 3 becomes 4 here and is 3 again once the board has come to rest. At 0 nothing is
  // added, or the player would be given a slide.
  if (_counts.rescues.freeSlides > 0) ++_counts.rescues.freeSlides;  // coming to rest will take one
  BlockLengths::FollowSlides(_counts.slides);
  MarkIceKnown();

  if (board) {
    ContinueGame(*board, isReplaying);
  } else {
    // A replay without a first board also ends in NewGame, but must not use up a round number.
    if (!isReplaying) BeginRecordOfNewRound();
    NewGame();
  }
  _scoreBeforeSlide = PlayerProfile::CurScore();
  PlayerProfile::RoundStartSlideNumber = _counts.slides;
  if (board) board = _board;  // without the kinds that are switched off today
  // After NewGame `board` is still empty, so the request then carries none.
  co_await Ask(ShowBoard{std::move(board)});
}

// The recorder gets neither a board nor a score, since the round begins with nothing on the board.
void RoundSteps::BeginRecordOfNewRound() {
  LineStrategy::Get().NewGame();
  RecordPlace::BeginRound();
  RoundRecorder::Get().Init(nullptr, 0);
}

void RoundSteps::RecordFromHere() {
  RoundRecorder::Get().Init(&_board, PlayerProfile::CurScore());
  RoundRecorder::Get().AddWaitingRows(_waiting.Rows());
}

// A replay must not open a further part of the player's own record. For others the part's number
// goes up and the slide steps start again from 0.
void RoundSteps::BeginNextRecord() {
  if (GameGlobals::IsReplaying) return;
  RecordPlace::BeginPart();
  GameGlobals::SlideStep = 0;
  RecordFromHere();
}

void RoundSteps::ContinueGame(const Board& board, bool isReplaying) {
  if (isReplaying) {
    _counts = {};  // the player's own round has nothing to say here
  } else if (GameMode::Current().KeepsRound()) {
    // The round keeps its day and number, and the part alone goes up, for instance from 0 to 1.
    RecordPlace::BeginPart();
  }
  _counts.bests.isFirstLook = true;
  PlayerProfile::UpdateActiveDay();
  RoundScore::Instance().GoOnWithRound();
  Combo::Instance().Begin();
  RoundRecorder::Get().Init(&board, PlayerProfile::CurScore());
  _board = board;
  // May change _board, which is why StartGame copies it back before showing it.
  if (GameMode::Current().KeepsRound()) CurrentBoard::PrepareContinuedBlocks(GameGlobals::Specials);

  // A replay from the middle of a round brings the rows that were waiting then; rows made anew
  // would not match its slides.
  if (isReplaying && RoundReplay::Get().BeginsInMidRound()) {
    _waiting.AddRange(RoundReplay::Get().WaitingRows());
  } else {
    _waiting.AddFirstRows();
    _waiting.PrepareNext();
  }
  Reports::Get().CountEvent("game_start_choose");
  MoveHints::Instance().WaitAnew();
  // Not reported, because going on with a round is no new achievement.
  ReachLevel(false);
  RoundScore::Instance().ShowAsItStands();
}

void RoundSteps::NewGame() {
  PlayerSwitches::OfferVibration(vibrations->AreOn());
  rowHardness.Drop();
  PlayerProfile::UpdateActiveDay();
  Combo::Instance().Begin();
  PlayerProfile::ClearNewBest();
  _counts = {};
  RoundScore::Instance().KeepGoal();
  BlockLengths::FollowSlides(0);
  _board = {};
  Obstacles::ResetObstacles();
  BoardScreen::Current().CloseRescueOffer();
  _waiting.ClearData();
  // Comes after the board, counts and block lengths are reset, so that the first waiting row isn't
  // made from the last round's state.
  _waiting.PrepareNext();
  MoveHints::Instance().WaitAnew();
}

engine::Task<> RoundSteps::MoveBlocks(Move move) {
  CountSlide();
  GameGlobals::HintSuspended = false;
  // Taken before the slide can earn anything; TakeLevelUp compares with this level later.
  _scoreBeforeSlide = PlayerProfile::CurScore();
  _levelBeforeSlide = BoardTables::LevelForScore(_scoreBeforeSlide);
  rules::Slide(_board, move);
  // Follows the block to its new place: cell 18 moved by 2 is cell 20, with no rows fallen yet.
  _slid = {.cell = move.cell + move.dx};
  co_await Ask(ShowSlide{move});
}

// The longer a round, the longer the blocks that come.
void RoundSteps::CountSlide() {
  // _slides runs on over the rounds of this object, whereas _counts.slides starts again with each
  // new round and is restored with a saved one.
  ++_slides;
  GameMode::Current().CountSlide();
  int slides = _counts.slides;
  BlockLengths::FollowSlides(slides);
  Reports::Get().GuideSteps(slides, Journey::Get().SlidesInLevel());
}

engine::Task<> RoundSteps::FallBlocks() {
  std::vector<rules::Fall> falls = rules::DropBlocks(_board);
  if (falls.empty()) {
    LogHelper::Log("BaseGameLoopFallEnd(no message)");
    co_return;
  }
  // Must come before the request, which moves the list away.
  CountFilledRow(falls);
  co_await Ask(game::FallBlocks{std::move(falls)});
}

// How the slide has filled its row: by its own fall, or by that of others.
void RoundSteps::CountFilledRow(const std::vector<rules::Fall>& falls) {
  if (!_slid) return;
  // Falls are found by the cell they start from, and their rows are negative. A fall of -2 lowers
  // the cell by two rows and raises `fallen` by 2; several falls add up.
  if (auto own = std::ranges::find(falls, _slid->cell, &rules::Fall::cell); own != falls.end()) {
    _slid->cell += own->rows * Board::columns;
    _slid->fallen -= own->rows;
  }
  int row = Board::RowOf(_slid->cell);
  // The block stays remembered, as a later fall may still fill its row.
  if (!_board.IsRowFull(row)) return;
  auto& kinds = _counts.clearKinds;
  // The block's own fall takes precedence: one row counts as a1, more as a2.
  if (_slid->fallen > 0) {
    ++(_slid->fallen == 1 ? kinds.a1 : kinds.a2);
  } else {
    bool byOne = false, byMore = false;
    // The block itself stayed at its height, so the blocks that landed in its row decide. If one
    // fell by one row and another by three, b1 and b2 both go up.
    for (const rules::Fall& fall : falls)
      if (Board::RowOf(fall.cell) + fall.rows == row) (fall.rows == -1 ? byOne : byMore) = true;
    kinds.b1 += byOne;
    kinds.b2 += byMore;
  }
  // A slide is counted once at most, however many falls follow.
  _slid.reset();
}

engine::Task<> RoundSteps::AddBlocksToMap() {
  const GameMode& mode = GameMode::Current();
  Row row = mode.TakeRow(_waiting);
  rules::Rise(_board, row);
  // The stack has moved up a row, so the remembered cell no longer points at the block.
  _slid.reset();
  LineStrategy::Get().RowRose();
  // The strategy waits until the board has settled; the demonstration's rows can't.
  if (!LineStrategy::Get().IsOn() || _demonstration.isRunning) mode.PrepareRow(_waiting);
  // Asked after the rise, so it is the risen stack that counts as being at the top.
  if (mode.HasSpecials() && !mode.HasGoal() && _demonstration.WasShown() && !GameGlobals::IsReplaying &&
      CurrentBoard::IsAtTop())
    _waiting.PutRescuingGold();
  ++_counts.risenRows;
  co_await Ask(AddRow{std::move(row)});
}

void RoundSteps::PrepareNextRow() {
  LineStrategy& strategy = LineStrategy::Get();
  // Without the strategy AddBlocksToMap has prepared the row already.
  if (!strategy.IsOn()) return;
  PlayedRound round = PlayedRound::Current();
  // These rows are laid down in advance, so the strategy may not choose a weapon for them.
  bool isPrepared = round.isReplaying || round.demonstration.HoldsRow() || round.player.isInGuide;
  // Rows that refill a low stack come without a slide: made to fit they would clear each other, again and
  // again, and the player would never have his turn.
  std::optional<std::string> weapon =
      isPrepared || RowGeneration::IsStackLow(round) ? std::nullopt : strategy.ChooseWeapon();
  // A strategy that chooses nothing also leads to an ordinary row.
  weapon ? _waiting.PutWeaponRow(*weapon) : _waiting.PrepareNext();
}

void RoundSteps::PrepareNextRowOfLevel() {
  if (LineStrategy::Get().IsOn()) GameMode::Current().PrepareRow(_waiting);
}

bool RoundSteps::IsStackLow() { return RowGeneration::IsStackLow(PlayedRound::Current()); }

// The reached level can only rise. A jump from 2 to 5 is reported once, as 5.
void RoundSteps::ReachLevel(bool isReported) {
  int level = BoardTables::LevelForScore(PlayerProfile::CurScore());
  int& reached = _counts.level;
  if (level <= reached) return;
  reached = level;
  if (isReported) Reports::Get().LevelReached(level);
}

// Gives a rise out once: from level 3 to 5 it returns 5 and remembers it, so a second call returns
// none until the level rises again.
std::optional<int> RoundSteps::TakeLevelUp() {
  int level = BoardTables::LevelForScore(PlayerProfile::CurScore());
  if (!_levelBeforeSlide || *_levelBeforeSlide >= level) return {};
  return _levelBeforeSlide = level;
}

// Each rest at the top is a warning, but survival counts once, on leaving it. Two rests at the top
// and one below make two warnings and one survival.
void RoundSteps::CountDanger() {
  bool wasInDanger = std::exchange(_isInDanger, CurrentBoard::IsAtTop());
  if (_isInDanger) {
    ++_counts.rescues.warnings;
  } else if (wasInDanger) {
    ++_counts.rescues.survived;
  }
}

}  // namespace game
