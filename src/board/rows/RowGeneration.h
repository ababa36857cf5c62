#pragma once
#include <array>
#include <optional>
#include <vector>

#include "board/model/PlayedRound.h"
#include "board/rules/Board.h"

namespace game {

// Makes the rows that rise. Most come by chance: one to three cells stay empty, the rest is filled with
// blocks whose lengths and colours follow the tuning tables, shuffled. Others are made to help, to fit the
// lowest row of the board, or to show something.
class RowGeneration {
 public:
  // The next row by chance; in the guide and in a replay the one that is due.
  static Row NextRowBlocks(const PlayedRound& round);
  // A row that one of the lowest blocks on the board can complete by dropping into it.
  static Row ClearableRow(const PlayedRound& round);
  static Row ClearableRowOfLevel(const PlayedRound& round);   // without specials, which the level places
  static Row ClearableRowWithGold(const PlayedRound& round);  // in one of its blocks
  static Row FillBottomRowGaps(const PlayedRound& round);     // covers just what the lowest row leaves free
  static Row BottomRowBlocks(const Board& board);             // its lowest row

  // Parts of rows. Blocks made alone lie in column 0.
  static BlockColor RandomColor();
  static Block MakeBlockOfLength(int length);
  static Block MakeBlockClamped(const PlayedRound& round, int min, int max);
  static Block MakeBlockUpTo(const PlayedRound& round, int max) { return MakeBlockClamped(round, 1, max); }
  // Fills both columns and between. Without singles, where the configuration draws the lengths.
  static Row MakeBlocksInRange(const PlayedRound& round, int from, int to, bool noSingles = false);
  static Row FillRowGaps(const PlayedRound& round, const Row& row, int from, int to);
  static std::vector<int> RowGapStarts(const Row& row);  // every empty column
  // Fills the row but for the block's own columns.
  static Row SplitBlock(const PlayedRound& round, const Block& block);

  // For 1, 2 and 3 empty cells in a row, from three weights of the scene.
  static void FillBlankCountTable(int one, int two, int three);
  // How many rows the stack is meant to have; below that, rows rise on their own.
  static int WantedHeight(const PlayedRound::Player& player);
  // Lower than that, and neither a rescue nor the demonstration holds the rows back.
  static bool IsStackLow(const PlayedRound& round);
  // The guide has prepared rows left.
  static bool HasScriptedRows();

  inline static int RowsSinceStone = 0;
  static void ResetRows();

 private:
  // For 1, 2 and 3 empty cells in a row: from and to which drawn percentage.
  inline static std::array<std::array<int, 2>, 3> _gapShares{};

  static std::optional<Row> RowForOneOfTheLowest(const PlayedRound& round);
  static int SelectBlankCount(int slides);
  static std::vector<int> LengthPlan(const PlayedRound& round);
  static void ApplySideBlanks(std::vector<int>& plan);
};

}  // namespace game
