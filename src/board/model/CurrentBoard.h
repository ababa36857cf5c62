#pragma once
#include <vector>

#include "base/Vec.h"
#include "board/rules/Rules.h"

namespace game {

struct SpecialSettings;

// The one board that is played on: its blocks, how they are saved, and what the screens ask about it. The
// rules themselves stand in board/rules.
class CurrentBoard {
 public:
  static Board& GetBoard();
  static const std::vector<Block>& GetBlocks() { return GetBoard().Blocks(); }
  static void SetBlocks(const Board& board) { GetBoard() = board; }
  static void Reset();  // an empty board
  // Plain blocks in place of the special ones that are switched off today, though the saved board had them.
  static void PrepareContinuedBlocks(const SpecialSettings& specials);

  // What lies where. Cells outside the board hold nothing and are not free.
  static int RowOf(int cell) { return Board::RowOf(cell); }
  static int ColumnOf(int cell) { return Board::ColumnOf(cell); }
  static bool IsFree(int cell) { return GetBoard().IsFree(cell); }
  static bool HasBlockAt(int cell) { return GetBoard().HasBlockAt(cell); }
  static Block* GetBlockAt(int cell) { return GetBoard().GetBlockAt(cell); }
  static SpecialKind SpecialKindAt(int cell);
  static void SetSpecialAt(int cell, SpecialKind kind);
  static bool HasLayerAt(int cell);  // it has been frozen
  static int Rows() { return GetBoard().Rows(); }
  static int StackHeight() { return GetBoard().StackHeight(); }
  static int FreeRows() { return GetBoard().FreeRows(); }
  static bool IsAtTop() { return GetBoard().IsAtTop(); }
  static bool IsFull() { return FreeRows() <= 0; }  // the round is over

  static rules::SlideRange GetSlideRange(const Block& block) {
    return rules::GetSlideRange(GetBoard(), block);
  }
  static bool IsWayFree(const Move& move) { return rules::IsWayFree(GetBoard(), move); }
  static bool CanAnyBlockSlide() { return rules::CanAnyBlockSlide(GetBoard()); }
  static bool CanAnyBlockFall() { return rules::CanAnyBlockFall(GetBoard()); }
  static bool HasFullRow() { return rules::HasFullRow(GetBoard()); }
  static bool WouldClearAfterRise(const Row& row) { return rules::WouldClearAfterRise(GetBoard(), row); }

  // Gold.
  static bool IsGoldAt(int cell);
  static bool AllBlocksGold();  // also when there are none
  static int TakeGoldBlock();   // makes the first gold block plain; its cell, or -1
  static std::vector<int> CellsOfKind(SpecialKind kind);
  static int CountBlocks(bool countLayers);  // with layers, a frozen block counts twice

  // Where the cell's lower left corner lies, seen from the middle of the board.
  static engine::Vec2 CellPosition(int cell);
  static int FindTopStone();  // the cell of the highest stone, or -1

  static void LogOccupancy();

  // Tools that make long blocks short.
  static int FindSplittableLongBlock();  // the cell of a block of four above the lowest row, or -1
  static std::vector<Block> SplitIntoUnits(int cell);
  struct Split {
    std::vector<int> cells;  // of the blocks that were cut
    std::vector<Block> pieces;
  };
  static Split SplitLongBlocks();
  static std::vector<int> FreezeRandomBlock();
};

}  // namespace game
