#include "board/rows/ReadyBlocksManager.h"

#include "board/Requests.h"
#include "board/model/CurrentBoard.h"
#include "board/model/PlayedRound.h"
#include "board/neighbours/BoardScreen.h"
#include "board/neighbours/LineStrategy.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/neighbours/RoundReplay.h"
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

bool ReadyBlocksManager::ReadyGroupHaveBlockSpecialType(SpecialKind kind, int count) const {
  for (const Row& row : _readyBlocksData)
    for (const Block& block : row)
      if (block.special == kind && --count <= 0) return true;
  return false;
}

void ReadyBlocksManager::ClearData() {
  _readyBlocksData.clear();
  _helpingRows.Clear();
}

void ReadyBlocksManager::InitReadyBlocks() {
  PlayedRound round = PlayedRound::Current();
  for (int i = 0; i < 2; ++i) {
    AddReadyBlocks(RowGeneration::NextRowBlocks(round));
    RoundRecorder::Get().AddNextBlocks(_readyBlocksData.back());
  }
}

void ReadyBlocksManager::AddRange(const std::vector<Row>& rows) {
  _readyBlocksData.insert(_readyBlocksData.end(), rows.begin(), rows.end());
}

void ReadyBlocksManager::PutFirst(Row row) {
  RoundRecorder::Get().AddIsNextClearBlocks(true);
  RoundRecorder::Get().AddNextClearBlocks(row);
  _readyBlocksData.insert(_readyBlocksData.begin(), std::move(row));
}

void ReadyBlocksManager::PutLast(Row row) {
  RoundRecorder::Get().AddIsNextClearBlocks(false);
  RoundRecorder::Get().AddNextBlocks(row);
  _readyBlocksData.push_back(std::move(row));
}

void ReadyBlocksManager::UpdateReadyBlocks() {
  PlayedRound round = PlayedRound::Current();
  if (round.isReplaying) {
    TakeFromRecord();
  } else if (!round.demonstration.HoldsRow()) {
    PrepareRow(round);
  }
  UpdateReadyBlocksUIDoFade();
}

void ReadyBlocksManager::TakeFromRecord() {
  RoundReplay& record = RoundReplay::Get();
  if (record.GetIsClear()) {
    _readyBlocksData.insert(_readyBlocksData.begin(), record.GetCanClearBlocks());
  } else {
    _readyBlocksData.push_back(record.GetNextBlocks());
  }
}

void ReadyBlocksManager::PrepareRow(const PlayedRound& round) {
  if (int place = round.demonstration.TakeRow(); place >= 0) return PutFirst(RowGeneration::MovieRow(place));
  if (!LineStrategy::Get().IsCanFitBreakFragment() && InsertFragmentBlock(round)) return;
  if (_helpingRows.TakeDue(round)) return PutFirst(RowGeneration::ClearableRow(round));
  if (InsertFragmentBlock(round)) return;
  PutLast(RowGeneration::NextRowBlocks(round));
}

bool ReadyBlocksManager::InsertFragmentBlock(const PlayedRound& round) {
  std::optional<Row> fragment = LineStrategy::Get().GetInsertFragmentLine();
  if (!fragment) return false;
  RowSpecials::AssignRowSpecials(round, *fragment);
  PutFirst(std::move(*fragment));
  LogHelper::Log("GameStrategyManager-------- 插入片段");
  BoardScreen::Current().ShowToast("插入片段");
  return true;
}

void ReadyBlocksManager::PutSingleBlock() {
  PutFirst(RowGeneration::SingleBlockRow());
  UpdateReadyBlocksUIDoFade();
}

void ReadyBlocksManager::UseWeaponGenerateBlocks(std::string_view weaponName) {
  PlayedRound round = PlayedRound::Current();
  Row row = LineStrategy::Get().GenerateBlocks(RowGeneration::BottomRowBlocks(round.board), weaponName);
  // These two choose their special blocks themselves.
  if (weaponName != "fit0" && weaponName != "fit0_big_block") RowSpecials::AssignRowSpecials(round, row);
  PutFirst(std::move(row));
  UpdateReadyBlocksUIDoFade();
}

void ReadyBlocksManager::InsertGoldWhenDie() {
  if (_readyBlocksData.empty() || !CurrentBoard::WouldClearAfterRise(_readyBlocksData.front())) return;
  Row before = _readyBlocksData.front();
  if (!RowSpecials::InsertGoldWhenDie(PlayedRound::Current(), _readyBlocksData.front())) return;
  RoundRecorder::Get().ChangeRow(before, _readyBlocksData.front());
  MessageQueue::PostAlone(BlocksMessage::ReadyBlocks, _readyBlocksData.front());
}

bool ReadyBlocksManager::IsFitReadyRow(const Board& board) {
  bool isAtTop = board.Rows() - board.StackHeight() <= 1;
  const RowHardness::Help& help = isAtTop ? rowHardness->atTop : rowHardness->below;
  return (help.preparedRows == -1 ? rowHardness->preparedRows : help.preparedRows) == 2;
}

void ReadyBlocksManager::PrepareAfterRise() {
  PlayedRound round = PlayedRound::Current();
  if (IsFitReadyRow(round.board)) return;
  LineStrategy& strategy = LineStrategy::Get();
  bool isPrepared = round.isReplaying || round.demonstration.isRunning || round.player.isInGuide;
  if (!isPrepared && strategy.IsCanUseWeapon()) return UseWeaponGenerateBlocks("");
  strategy.AddCd();
  UpdateReadyBlocks();
}

Row ReadyBlocksManager::TakeNext() {
  PlayedRound round = PlayedRound::Current();
  PutFirstGold(round);
  if (_readyBlocksData.empty()) UpdateReadyBlocks();
  if (round.demonstration.HoldsRow()) PutFirst(RowGeneration::FillBottomRowGaps(round));
  Row row = TakeFirst();
  if (!round.player.isInGuide && ++round.counts.preparedRows > 1) Tell(AnnounceVibration{});
  if (IsFitReadyRow(round.board)) UpdateReadyBlocks();
  HideReadyBlocksUI();
  return row;
}

void ReadyBlocksManager::PutFirstGold(const PlayedRound& round) {
  if (round.isReplaying) {
    const Row* next = RoundReplay::Get().PeekCanClearBlocks();
    if (next && IsGoldRow(*next)) TakeFromRecord();
    return;
  }
  if (round.demonstration.HoldsRow() || !IsFirstGoldDue(round)) return;
  Row gold = RowSpecials::GoldBlockRow(round);
  if (gold.empty()) return;  // it waits for its round and its video
  PutFirst(std::move(gold));
  UpdateReadyBlocksUIDoFade();
}

Row ReadyBlocksManager::TakeFirst() {
  if (_readyBlocksData.empty()) return {};
  Row row = std::move(_readyBlocksData.front());
  _readyBlocksData.erase(_readyBlocksData.begin());
  return row;
}

Row ReadyBlocksManager::TakeNextInDepth() {
  if (_readyBlocksData.empty()) UpdateReadyBlocks();
  Row row = TakeFirst();
  if (_readyBlocksData.empty()) {
    UpdateReadyBlocks();
  } else {
    MessageQueue::PostAlone(BlocksMessage::ReadyBlocks, _readyBlocksData.front());
  }
  return row;
}

Row ReadyBlocksManager::TakeNextOfLevel() {
  if (_readyBlocksData.empty()) CallUpdateDailyChallengeABReadyBlocks(false);
  Row row = TakeFirst();
  if (!_readyBlocksData.empty())
    MessageQueue::PostAlone(BlocksMessage::ReadyBlocks, _readyBlocksData.front());
  GoalLevel::Current().AddCurBlockCount(static_cast<int>(row.size()));
  HideReadyBlocksUI();
  return row;
}

void ReadyBlocksManager::SetGameModel(std::string_view name) { GoalLevel::Choose(name); }

void ReadyBlocksManager::CallUpdateDailyChallengeABReadyBlocks(bool isNeedSpecialBlock) {
  GoalLevel& level = GoalLevel::Current();
  PlayedRound round = PlayedRound::Current();
  if (CurrentBoard::IsAtTop() && RowSpecials::IsGoldAllowed(round) && level.DrawGold()) {
    PutFirst(RowGeneration::ClearableRowWithGold(round, true));
    level.AddFitGoldBlockCount();
  } else if (!_readyBlocksData.empty() && level.GetCurLevelBlockLines() > 0) {
    // The level's own rows come first; only those below its picture may carry goals.
    if (isNeedSpecialBlock && level.GetBlowBlockLines() >= level.GetCurLevelBlockLines())
      GoalBlocks::PutGoal(round, _readyBlocksData.front(), level, level.DrawItemForRow());
  } else {
    UpdateDailyChallengeABReadyBlocks(round, isNeedSpecialBlock);
  }
  UpdateReadyBlocksUIDoFade();
}

void ReadyBlocksManager::UpdateDailyChallengeABReadyBlocks(const PlayedRound& round,
                                                           bool isNeedSpecialBlock) {
  GoalLevel& level = GoalLevel::Current();
  SpecialKind goal = level.DrawItemForRow();
  if (level.TakeHelpingRow()) {
    Row row = RowGeneration::ClearableRowWithGold(round, false);
    GoalBlocks::PutGoal(round, row, level, goal);
    PutFirst(std::move(row));
    BoardScreen::Current().ShowToast("fit干扰");
    return;
  }
  level.InsertFragmentBlocks();
  if (_readyBlocksData.empty() || !isNeedSpecialBlock) {
    Row row = RowGeneration::NextRowBlocks(round);
    GoalBlocks::PutGoal(round, row, level, goal);
    PutLast(std::move(row));
  } else {
    GoalBlocks::PutGoal(round, _readyBlocksData.front(), level, goal);
  }
}

// With the strategy on, the next row comes only when the board has settled, and fades in.
void ReadyBlocksManager::UpdateReadyBlocksUIDoFade() {
  if (_readyBlocksData.empty()) return;
  MessageQueue::PostAlone(
      LineStrategy::Get().IsStrategyOpen() ? BlocksMessage::UpdateReadyBlocksUI : BlocksMessage::ReadyBlocks,
      _readyBlocksData.front());
}

void ReadyBlocksManager::HideReadyBlocksUI() {
  if (LineStrategy::Get().IsStrategyOpen()) MessageQueue::PostAlone(BlocksMessage::HideReadyBlocksUI);
}

}  // namespace game
