#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "board/rules/Board.h"

namespace game {

struct RoundStatus;

// The round as it was when it last came to rest, so that it can go on after the game was closed or killed:
// the board, and beside it the score and the counts that belong to it. Score and counts are also stored by
// themselves, with every clear; whoever ends the game in mid-move gets neither the points nor the move.
class SavedRound {
 public:
  // With the record of how it was played. Nothing lasts before ManagerLocalData::SaveData.
  static void Save(bool isGameOver);
  static void SaveCounts();
  // The same before these cells are swept away, as the board will be then. It lasts from now on.
  static void SaveSwept(const std::vector<int>& cells);
  // A board that this version can't have written is put aside, with a line in the log.
  static std::optional<Board> Load();
  static void RestoreCounts(RoundStatus& round);
  static void Clear();

  // What the player has earned with a video for this round, a tool or a gold block's work, is his until a
  // save holds what it has done: whoever ends the game before has it again, without another video.
  static void Earn(std::string_view what);
  static bool IsEarned(std::string_view what);
  static void Use(std::string_view what);  // it has done its work: the next save forgets it
  static constexpr std::string_view gold = "gold", moreGold = "more_gold";
};

}  // namespace game
