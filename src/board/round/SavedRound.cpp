/*
 * Keeps the running round in the device's storage: the board, the counts with the score, and what
 * was earned but not yet used up. Load has to come before RestoreCounts, since it may go back to
 * an earlier save of board and counts together. Earn is stored at once, while Use is merely noted
 * and takes effect on the stored list at the next Save. A round that returns to its last save thus
 * still has what was used after it.
 */
#include "board/round/SavedRound.h"

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "app/Lasting.h"
#include "base/Log.h"
#include "board/model/CurrentBoard.h"
#include "board/model/Demonstration.h"
#include "board/modes/GameMode.h"
#include "board/neighbours/RoundRecorder.h"
#include "board/rows/DemonstrationRows.h"
#include "device/Preferences.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/store/LifeTotal.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr std::string_view boardKey = "BLOCKS_DATA", countsKey = "BLOCKS_DATA_COUNTS",
                           asideKey = "BLOCKS_DATA_ASIDE";

struct Counts {
  int score = 0;
  RoundStatus status;
  bool isDemonstration = false;  // the prepared board waits for the player's slide
  Fields(score, status, isDemonstration)
};

constexpr Stored<std::vector<Block>> savedBoard{boardKey, Belongs::ToMainGame};
constexpr Stored<Counts> savedCounts{countsKey, Belongs::ToMainGame};
// The same entry as savedBoard, read as plain text, so that a board that can't be read can be
// checked and put aside unchanged.
constexpr Stored<std::string> boardAsWritten{boardKey}, putAside{asideKey};
constexpr Stored<std::vector<std::string>> earned{"BLOCKS_DATA_EARNED"};

struct Used {
  std::vector<std::string> since;  // the last save
};

// Strikes out one entry for each use: with a, a and b earned and a used once, a and b are left.
void ForgetUsed() {
  std::vector<std::string> used = std::exchange(Lasting<Used>().since, {});
  if (used.empty()) return;
  std::vector<std::string> left = earned.Get();
  for (const std::string& what : used)
    if (auto first = std::ranges::find(left, what); first != left.end()) left.erase(first);
  earned.Set(left);
}

std::optional<Board> ReadBoard() {
  engine::Json saved;
  engine::Json::TryParse(boardAsWritten.Get(), saved);
  std::optional<Board> board = Board::Read(saved);
  // A board of another height is refused as well, and Load then treats it like a damaged one.
  return board && board->Rows() == Board::usualRows ? board : std::nullopt;
}

}  // namespace

void SavedRound::Save(bool isGameOver) {
  savedBoard.Set(CurrentBoard::GetBlocks());
  SaveCounts();
  LifeTotal::Store();
  // Uses are struck out after the board is written, so that the stored board already shows what
  // they did.
  if (GameMode::Current().KeepsRound()) ForgetUsed();
  RoundRecorder::Get().Save(isGameOver);
}

// Writes the board as it will be without these cells. They are taken from a copy, so the board in
// play keeps them for now.
void SavedRound::SaveSwept(const std::vector<int>& cells) {
  if (!GameMode::Current().KeepsRound()) return;
  Board swept = CurrentBoard::GetBoard();
  for (int cell : cells) swept.Take(cell);
  savedBoard.Set(swept.Blocks());
  SaveCounts();
  GameGlobals::Round.Store();
  ManagerLocalData::SaveData();
}

void SavedRound::SaveCounts() {
  savedCounts.Set({PlayerProfile::CurScore(), GameGlobals::Round, DemonstrationRows::Slide().has_value()});
}

std::optional<Board> SavedRound::Load() {
  if (!savedBoard.IsStored()) return {};
  engine::Preferences::Reunite({boardKey, countsKey});
  std::optional<Board> board = ReadBoard();
  if (board) return board;
  // A newer version of the game may have written it, with blocks of its own.
  putAside.Set(boardAsWritten.Get());
  engine::Log::Error(
      "{}: expected 80 records of six numbers, each in its own place and of a colour and kind that exist; "
      "it is kept as {}, and the round goes on as it was one save earlier, or a new one begins",
      boardKey, asideKey);
  // Board and counts go back together, or the score would belong to another board.
  if (engine::Preferences::TakeBack({boardKey, countsKey})) board = ReadBoard();
  // Without this the next call would meet the same unreadable board again.
  if (!board) Clear();
  return board;
}

void SavedRound::RestoreCounts(RoundStatus& round) {
  if (!savedCounts.IsStored()) return;  // saved by an older version
  Counts counts = savedCounts.Get({PlayerProfile::CurScore(), round});
  PlayerProfile::SetCurScore(counts.score);
  // With a best of 500, a restored score of 480 clears the mark and one of 510 keeps it.
  if (counts.score <= PlayerProfile::BestScore()) PlayerProfile::ClearNewBest();  // that slide never was
  Demonstration::Current().isRunning = counts.isDemonstration;
  round = std::move(counts.status);
}

// The noted uses go too, or the next save would strike them from what a new round has earned.
void SavedRound::Clear() {
  savedBoard.Forget();
  savedCounts.Forget();
  earned.Forget();
  Lasting<Used>().since.clear();
}

// Does nothing while an unused one of the same name is left, so they don't pile up.
void SavedRound::Earn(std::string_view what) {
  if (!GameMode::Current().KeepsRound() || IsEarned(what)) return;
  std::vector<std::string> all = earned.Get();
  all.emplace_back(what);
  earned.Set(all);
  ManagerLocalData::SaveData();
}
// Compares numbers, not mere presence: earned twice and used once is still earned, once and once
// is not.
bool SavedRound::IsEarned(std::string_view what) {
  return GameMode::Current().KeepsRound() &&
         std::ranges::count(earned.Get(), what) > std::ranges::count(Lasting<Used>().since, what);
}
// The stored list stays as it is until Save calls ForgetUsed.
void SavedRound::Use(std::string_view what) {
  if (GameMode::Current().KeepsRound()) Lasting<Used>().since.emplace_back(what);
}

}  // namespace game
