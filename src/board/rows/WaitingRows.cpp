#include "board/rows/WaitingRows.h"

#include <algorithm>

#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "board/model/PlayedRound.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/LineStrategy.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/RoundReplay.h"
#include "board/rows/DemonstrationRows.h"
#include "board/rows/GoalBlocks.h"
#include "board/rows/RowGeneration.h"
#include "board/rows/RowHardness.h"
#include "board/rows/RowSpecials.h"
#include "board/rows/SpecialsPlan.h"
#include "buses/MessageQueue.h"
#include "state/LogHelper.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/GoalLevel.h"
#include "state/records/RoundStatus.h"
#include "state/records/SpecialKind.h"

namespace game {

namespace {

// The player meets the first gold when the stack has a certain height.
bool IsFirstGoldDue(const PlayedRound& round) {
  const Demonstration& demonstration = round.demonstration;
  return !demonstration.isRunning && RowSpecials::IsNewSpecialMode() && demonstration.WasShown() &&
         !demonstration.HasGoldFollowed() && !round.player.isInGuide &&
         round.board.StackHeight() == specialsPlan->firstGoldHeight;
}

// Only GoldBlockRow makes rows like that, so it is known again in a record.
bool IsGoldRow(const Row& row) {
  return row.size() == 1 && row[0].special == SpecialKind::Gold && row[0].pos == 0 && row[0].length == 2;
}

}  // namespace

bool WaitingRows::Has(SpecialKind kind) const {
  return std::ranges::any_of(
      _rows, [&](const Row& row) { return std::ranges::count(row, kind, &Block::special) > 0; });
}

void WaitingRows::ClearData() {
  _rows.clear();
  _helpingRows.Clear();
}

void WaitingRows::AddFirstRows() {
  PlayedRound round = PlayedRound::Current();
  for (int i = 0; i < 2; ++i) {
    Add(RowGeneration::NextRowBlocks(round));
    RoundRecorder::Get().AddFirstRow(_rows.back());
  }
}

void WaitingRows::AddRange(const std::vector<Row>& rows) {
  _rows.insert(_rows.end(), rows.begin(), rows.end());
}

void WaitingRows::PutFirst(Row row) {
  RoundRecorder::Get().AddFrontRow(row);
  _rows.insert(_rows.begin(), std::move(row));
}

void WaitingRows::PutLast(Row row) {
  RoundRecorder::Get().AddBackRow(row);
  _rows.push_back(std::move(row));
}

void WaitingRows::PrepareNext() {
  PlayedRound round = PlayedRound::Current();
  if (round.isReplaying) {
    TakeFromRecord();
  } else if (!round.demonstration.HoldsRow()) {
    PrepareRow(round);
  }
  ShowNext();
}

void WaitingRows::TakeFromRecord() {
  auto [row, isFront] = RoundReplay::Get().TakeRow();
  _rows.insert(isFront ? _rows.begin() : _rows.end(), std::move(row));
}

void WaitingRows::PrepareRow(const PlayedRound& round) {
  if (int place = round.demonstration.TakeRow(); place >= 0) return PutFirst(DemonstrationRows::At(place));
  if (!LineStrategy::Get().MayHelpBreakFragment() && InsertFragmentBlock(round)) return;
  if (_helpingRows.TakeDue(round)) return PutFirst(RowGeneration::ClearableRow(round));
  if (InsertFragmentBlock(round)) return;
  PutLast(RowGeneration::NextRowBlocks(round));
}

bool WaitingRows::InsertFragmentBlock(const PlayedRound& round) {
  std::optional<Row> fragment = LineStrategy::Get().TakeFragmentRow();
  if (!fragment) return false;
  RowSpecials::AssignRowSpecials(round, *fragment);
  PutFirst(std::move(*fragment));
  LogHelper::Log("GameStrategyManager-------- 插入片段");
  BoardScreen::Current().ShowToast("插入片段");
  return true;
}

void WaitingRows::PutSingleBlock() {
  PutFirst({RowGeneration::MakeBlockOfLength(2)});
  ShowNext();
}

void WaitingRows::PutWeaponRow(std::string_view weaponName) {
  PlayedRound round = PlayedRound::Current();
  Row row = LineStrategy::Get().MakeRow(RowGeneration::BottomRowBlocks(round.board), weaponName);
  // These two choose their special blocks themselves.
  if (weaponName != "fit0" && weaponName != "fit0_big_block") RowSpecials::AssignRowSpecials(round, row);
  PutFirst(std::move(row));
  ShowNext();
}

void WaitingRows::PutRescuingGold() {
  if (_rows.empty() || !CurrentBoard::WouldClearAfterRise(_rows.front())) return;
  Row before = _rows.front();
  if (!RowSpecials::PutRescuingGold(PlayedRound::Current(), _rows.front())) return;
  RoundRecorder::Get().ChangeRow(before, _rows.front());
  MessageQueue::PostAlone(BlocksMessage::ReadyBlocks, _rows.front());
}

bool WaitingRows::IsPreparedEarly(const Board& board) {
  const RowHardness::Help& help = board.IsAtTop() ? rowHardness->atTop : rowHardness->below;
  return (help.preparedRows == -1 ? rowHardness->preparedRows : help.preparedRows) == 2;
}

void WaitingRows::PrepareAfterRise() {
  PlayedRound round = PlayedRound::Current();
  if (IsPreparedEarly(round.board)) return;
  LineStrategy& strategy = LineStrategy::Get();
  bool isPrepared = round.isReplaying || round.demonstration.isRunning || round.player.isInGuide;
  if (!isPrepared && strategy.MayTryWeapon()) return PutWeaponRow("");
  strategy.RowCameByChance();
  PrepareNext();
}

Row WaitingRows::TakeNext() {
  PlayedRound round = PlayedRound::Current();
  PutFirstGold(round);
  if (_rows.empty()) PrepareNext();
  if (round.demonstration.HoldsRow()) PutFirst(RowGeneration::FillBottomRowGaps(round));
  Row row = TakeFirst();
  if (!round.player.isInGuide && ++round.counts.preparedRows > 1) Tell(AnnounceVibration{});
  if (IsPreparedEarly(round.board)) PrepareNext();
  HideNext();
  return row;
}

void WaitingRows::PutFirstGold(const PlayedRound& round) {
  if (round.isReplaying) {
    const Row* next = RoundReplay::Get().PeekFrontRow();
    if (next && IsGoldRow(*next)) TakeFromRecord();
    return;
  }
  if (round.demonstration.HoldsRow() || !IsFirstGoldDue(round)) return;
  Row gold = RowSpecials::GoldBlockRow(round);
  if (gold.empty()) return;  // it waits for its round and its video
  PutFirst(std::move(gold));
  ShowNext();
}

Row WaitingRows::TakeFirst() {
  if (_rows.empty()) return {};
  Row row = std::move(_rows.front());
  _rows.erase(_rows.begin());
  return row;
}

Row WaitingRows::TakeNextInDepth() {
  if (_rows.empty()) PrepareNext();
  Row row = TakeFirst();
  if (_rows.empty()) {
    PrepareNext();
  } else {
    MessageQueue::PostAlone(BlocksMessage::ReadyBlocks, _rows.front());
  }
  return row;
}

Row WaitingRows::TakeNextOfLevel() {
  if (_rows.empty()) PrepareNextOfLevel(true);
  Row row = TakeFirst();
  if (!_rows.empty()) MessageQueue::PostAlone(BlocksMessage::ReadyBlocks, _rows.front());
  GoalLevel::Current().BlocksRose(static_cast<int>(row.size()));
  HideNext();
  return row;
}

void WaitingRows::PrepareNextOfLevel(bool risesAtOnce) {
  GoalLevel& level = GoalLevel::Current();
  PlayedRound round = PlayedRound::Current();
  if (round.board.IsAtTop() && RowSpecials::IsGoldAllowed(round) && level.DrawGold()) {
    PutFirst(RowGeneration::ClearableRowWithGold(round));
    level.GoldRowMade();
  } else if (!_rows.empty() && level.HasOwnRows()) {
    // They come first, and only those below the level's picture may carry goals.
    if (level.IsPictureUp()) GoalBlocks::PutGoal(round, _rows.front(), level, level.DrawItemForRow());
  } else {
    MakeRowOfLevel(round, level, risesAtOnce);
  }
  ShowNext();
}

void WaitingRows::MakeRowOfLevel(const PlayedRound& round, GoalLevel& level, bool risesAtOnce) {
  SpecialKind goal = level.DrawItemForRow();
  if (level.TakeHelpingRow()) {
    Row row = RowGeneration::ClearableRowOfLevel(round);
    GoalBlocks::PutGoal(round, row, level, goal);
    PutFirst(std::move(row));
    BoardScreen::Current().ShowToast("fit干扰");
    return;
  }
  level.QueueFragmentRow();
  if (_rows.empty() || risesAtOnce) {
    Row row = RowGeneration::NextRowBlocks(round);
    GoalBlocks::PutGoal(round, row, level, goal);
    PutLast(std::move(row));
  } else {
    GoalBlocks::PutGoal(round, _rows.front(), level, goal);
  }
}

// With the strategy on, the next row comes only when the board has settled, and fades in.
void WaitingRows::ShowNext() {
  if (_rows.empty()) return;
  MessageQueue::PostAlone(
      LineStrategy::Get().IsOn() ? BlocksMessage::UpdateReadyBlocksUI : BlocksMessage::ReadyBlocks,
      _rows.front());
}

void WaitingRows::HideNext() {
  if (LineStrategy::Get().IsOn()) MessageQueue::PostAlone(BlocksMessage::HideReadyBlocksUI);
}

}  // namespace game
