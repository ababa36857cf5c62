#include "board/round/SavedRound.h"

#include "base/Log.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/RoundRecorder.h"
#include "device/Preferences.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"

namespace game {

namespace {

constexpr std::string_view boardKey = "BLOCKS_DATA", countsKey = "BLOCKS_DATA_COUNTS",
                           asideKey = "BLOCKS_DATA_ASIDE";

struct Counts {
  int score = 0;
  RoundStatus status;
  Fields(score, status)
};

std::optional<Board> ReadBoard() {
  engine::Json saved;
  engine::Json::TryParse(ManagerLocalData::GetStringData(boardKey), saved);
  std::optional<Board> board = Board::Read(saved);
  return board && board->Rows() == Board::usualRows ? board : std::nullopt;
}

}  // namespace

void SavedRound::Save(bool isGameOver) {
  ManagerLocalData::SetTableData(boardKey, CurrentBoard::GetBlocks());
  ManagerLocalData::SetTableData(countsKey, Counts{PlayerProfile::CurScore(), GameGlobals::Round});
  RoundRecorder::Get().Save(isGameOver);
}

std::optional<Board> SavedRound::Load() {
  if (!ManagerLocalData::HaveData(boardKey)) return {};
  std::optional<Board> board = ReadBoard();
  if (board) return board;
  // A newer version of the game may have written it, with blocks of its own.
  ManagerLocalData::SetStringData(asideKey, ManagerLocalData::GetStringData(boardKey));
  engine::Log::Error(
      "{}: expected 80 records of six numbers, each in its own place and of a colour and kind that exist; "
      "it is kept as {}, and the round goes on as it was one save earlier, or a new one begins",
      boardKey, asideKey);
  if (engine::Preferences::TakeBack({boardKey, countsKey})) board = ReadBoard();
  if (!board) Clear();
  return board;
}

void SavedRound::RestoreCounts() {
  if (!ManagerLocalData::HaveData(countsKey)) return;  // saved by an older version
  std::optional<Counts> counts = ManagerLocalData::GetTableData<Counts>(countsKey);
  if (!counts) return;
  PlayerProfile::SetCurScore(counts->score);
  GameGlobals::Round = counts->status;
}

void SavedRound::Clear() {
  ManagerLocalData::ClearData(boardKey);
  ManagerLocalData::ClearData(countsKey);
}

}  // namespace game
