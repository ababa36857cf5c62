#include "board/round/SavedRound.h"

#include "base/Log.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/RoundRecorder.h"
#include "device/Preferences.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr std::string_view boardKey = "BLOCKS_DATA", countsKey = "BLOCKS_DATA_COUNTS",
                           asideKey = "BLOCKS_DATA_ASIDE";

struct Counts {
  int score = 0;
  RoundStatus status;
  Fields(score, status)
};

constexpr Stored<std::vector<Block>> savedBoard{boardKey, Belongs::ToMainGame};
constexpr Stored<Counts> savedCounts{countsKey, Belongs::ToMainGame};
constexpr Stored<std::string> boardAsWritten{boardKey}, putAside{asideKey};

std::optional<Board> ReadBoard() {
  engine::Json saved;
  engine::Json::TryParse(boardAsWritten.Get(), saved);
  std::optional<Board> board = Board::Read(saved);
  return board && board->Rows() == Board::usualRows ? board : std::nullopt;
}

}  // namespace

void SavedRound::Save(bool isGameOver) {
  savedBoard.Set(CurrentBoard::GetBlocks());
  savedCounts.Set({PlayerProfile::CurScore(), GameGlobals::Round});
  RoundRecorder::Get().Save(isGameOver);
}

std::optional<Board> SavedRound::Load() {
  if (!savedBoard.IsStored()) return {};
  std::optional<Board> board = ReadBoard();
  if (board) return board;
  // A newer version of the game may have written it, with blocks of its own.
  putAside.Set(boardAsWritten.Get());
  engine::Log::Error(
      "{}: expected 80 records of six numbers, each in its own place and of a colour and kind that exist; "
      "it is kept as {}, and the round goes on as it was one save earlier, or a new one begins",
      boardKey, asideKey);
  if (engine::Preferences::TakeBack({boardKey, countsKey})) board = ReadBoard();
  if (!board) Clear();
  return board;
}

void SavedRound::RestoreCounts(RoundStatus& round) {
  if (!savedCounts.IsStored()) return;  // saved by an older version
  Counts counts = savedCounts.Get({PlayerProfile::CurScore(), round});
  PlayerProfile::SetCurScore(counts.score);
  round = std::move(counts.status);
}

void SavedRound::Clear() {
  savedBoard.Forget();
  savedCounts.Forget();
}

}  // namespace game
