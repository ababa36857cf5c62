#include "modes/level/PlayedLevel.h"

#include <algorithm>
#include <numeric>

#include "base/Random.h"
#include "board/model/CurrentBoard.h"
#include "board/rows/LevelMap.h"
#include "board/rows/WaitingRows.h"
#include "buses/Announce.h"
#include "host/PlatformBridge.h"
#include "modes/Announcements.h"
#include "state/records/SpecialKind.h"

using engine::Random;

namespace game {

namespace {

int Sum(const LevelGoal::Items& items) {
  return std::accumulate(items.begin(), items.end(), 0,
                         [](int sum, auto& item) { return sum + item.second; });
}

int CountOnBoard(SpecialKind kind) { return static_cast<int>(CurrentBoard::CellsOfKind(kind).size()); }

int CountWaiting(SpecialKind kind) {
  int count = 0;
  for (const Row& row : WaitingRows::Instance().Rows())
    count += static_cast<int>(std::ranges::count(row, kind, &Block::special));
  return count;
}

}  // namespace

float PlayedLevel::Progress::Share() const {
  return total == 0 ? 0 : static_cast<float>(total - missing) / static_cast<float>(total);
}

bool PlayedLevel::IsWon() const {
  switch (_goal.condition) {
    case WinCondition::Score:
      return figures.score >= _goal.score;
    case WinCondition::Line:
      return figures.clearedRows >= _goal.rows;
    case WinCondition::Collection:
      break;
  }
  return Sum(_missing) == 0;
}

// --- an attempt begins ---

void PlayedLevel::ForgetAttempt() {
  figures = {};
  _pictureRows = _waitingRows = _rowsBelow = 0;
  _deck.Clear();
}

void PlayedLevel::SetGoal(LevelGoal goal) {
  _goal = std::move(goal);
  _missing = _goal.items;
}

void PlayedLevel::PlanRows() {
  _rows = MakeRows();
  _script = ChooseScript();
  _rows->Begin(_script);
  DropFragment();
}

void PlayedLevel::QueueRows(std::string_view picture, std::string_view below) {
  QueueMap(picture, _pictureRows);
  QueueMap(below, _rowsBelow);
  _waitingRows = _pictureRows + _rowsBelow;
}

// The highest row rises first.
void PlayedLevel::QueueMap(std::string_view map, int& count) {
  std::vector<Row> rows = LevelMap::Read(map);
  count = static_cast<int>(rows.size());
  for (; !rows.empty(); rows.pop_back()) WaitingRows::Instance().Add(std::move(rows.back()));
}

// --- it goes on ---

void PlayedLevel::Collect(std::span<const Block> cleared) {
  for (const Block& block : cleared) {
    auto missing = _missing.find(block.special);
    // What was only frozen is still there. Ice itself is collected with its first layer.
    if (missing == _missing.end() || (block.IsFrozen() && block.special != SpecialKind::Ice)) continue;
    missing->second = std::max(0, missing->second - 1);
  }
}

void PlayedLevel::RowRose() { _waitingRows = std::max(0, _waitingRows - 1); }

void PlayedLevel::BoardRests() {
  switch (_goal.condition) {
    case WinCondition::Score:
      _progress = {std::max(0, _goal.score - figures.score), _goal.score};
      break;
    case WinCondition::Line:
      _progress = {std::max(0, _goal.rows - figures.clearedRows), _goal.rows};
      break;
    case WinCondition::Collection:
      _progress = {Sum(_missing), Sum(_goal.items)};
      break;
  }
  if (_rows) _rows->Progressed(_progress.total - _progress.missing, std::max(1, _progress.total));
}

void PlayedLevel::MeasureStack() {
  figures.freeRows = CurrentBoard::FreeRows();
  bool wasNearTop = std::exchange(figures.isNearTop, figures.freeRows == 1);
  if (figures.isNearTop) {
    ++figures.slidesNearTop;
  } else if (wasNearTop) {
    ++figures.escapes;
  }
}

int PlayedLevel::LowestStack() { return _rows ? _rows->LowestStack() : 0; }

void PlayedLevel::KeepIceInMind() {
  _newIce.clear();
  for (const Block& block : CurrentBoard::GetBlocks())
    if (block.special == SpecialKind::Ice || block.ice > 0) _newIce.push_back(block.pos);
}

// --- what the board asks: rows ---

bool PlayedLevel::TakeHelpingRow() {
  if (!_rows || Random::Shared().Int(0, 99) >= _rows->HelpChance(static_cast<int>(_fragmentRows.size())))
    return false;
  _rows->Helped(figures.rescues);
  ++figures.helpingRows;
  return true;
}

bool PlayedLevel::DrawGold() { return _rows && _rows->DrawGold(figures.blocks); }
void PlayedLevel::GoldRowMade() {
  if (_rows) _rows->GoldRowMade(figures.blocks);
}

// One row of the fragment at a time, the highest first.
void PlayedLevel::QueueFragmentRow() {
  if (!_rows || _waitingRows > 0) return;
  if (_fragmentRows.empty()) {
    if (!_rows->TakeFragmentTurn()) return;
    NextFragment();
    _rows->FragmentBegins();
  }
  if (_fragmentRows.empty()) return;
  Row row = std::move(_fragmentRows.back());
  _fragmentRows.pop_back();
  if (PlatformBridge::isDebug())  // testers see where it comes from
    for (Block& block : row) block.color = BlockColor::Blue;
  WaitingRows::Instance().Add(std::move(row));
  if (!_fragmentRows.empty()) return;
  FragmentEnded(_fragment, false);
  _fragment = {};
}

void PlayedLevel::NextFragment() {
  std::optional<FragmentDeadItem> next = _rows->DrawFragment();
  if (!next) return;
  _fragmentRows = next->Rows();
  if (_fragmentRows.empty()) return;
  _fragment = std::move(*next);
  auto place = static_cast<size_t>(_fragment.fragment_difficulty - 1);
  if (place < figures.hardFragments.size()) ++figures.hardFragments[place];
}

void PlayedLevel::DropFragment() {
  _fragmentRows.clear();
  _fragment = {};
}

void PlayedLevel::DelayFragments(int rows) {
  if (!_rows) return;
  _rows->WaitLonger(rows);
  DropFragment();
}

void PlayedLevel::GoldRewarded() {
  ++figures.goldRewards;
  if (std::optional<int> rows = _rows ? _rows->WaitAfterGold() : std::nullopt) DelayFragments(*rows);
}

// --- what the board asks: items ---

// There is never more of it than the player still has to collect, and never less in the end.
bool PlayedLevel::IsNeeded(SpecialKind kind) const {
  return CountOnBoard(kind) + CountWaiting(kind) < _missing.at(kind);
}

SpecialKind PlayedLevel::DrawItem() {
  int onBoard = 0;
  for (auto& [kind, count] : _missing) onBoard += CountOnBoard(kind);
  if (!_rows || onBoard >= _rows->MostItems()) return SpecialKind::Plain;
  int chance = onBoard > 0 ? _rows->ItemChance() : 100;
  if (Random::Shared().Int(0, 99) >= chance) return SpecialKind::Plain;
  return _deck.Draw(_goal.items, [this](SpecialKind kind) { return IsNeeded(kind); });
}

// Ice comes over blocks that lie there already.
SpecialKind PlayedLevel::DrawItemForRow() {
  return _goal.type == LevelType::Ice ? SpecialKind::Plain : DrawItem();
}

std::vector<int> PlayedLevel::TakeNewIce() {
  std::vector<int> cells = std::exchange(_newIce, {});
  if (cells.empty() && _goal.type == LevelType::Ice && DrawItem() == SpecialKind::Ice)
    cells = CurrentBoard::FreezeRandomBlock();
  return cells;
}

bool PlayedLevel::LacksOneItem() {
  return _goal.condition == WinCondition::Collection && _progress.missing == 1;
}

SpecialKind PlayedLevel::LastMissingItem() {
  auto last = std::ranges::find(_missing, 1, [](auto& item) { return item.second; });
  return last == _missing.end() ? SpecialKind::Plain : last->first;
}

void PlayedLevel::AddScore(int score) {
  figures.score += score;
  if (_goal.condition == WinCondition::Score)
    Announce(ScoreMissing{std::max(0, _goal.score - figures.score)});
}

void PlayedLevel::AddClearedRows(int rows) {
  figures.clearedRows += rows;
  if (_goal.condition == WinCondition::Line)
    Announce(RowsMissing{std::max(0, _goal.rows - figures.clearedRows)});
}

}  // namespace game
