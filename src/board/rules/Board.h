#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "board/rules/Block.h"
#include "state/globals/BoardLayout.h"

namespace game {

// The water the blocks lie in: rows of 8 cells, counted from the lower left, 10 of them in most games. A
// block is found at the cell of its left end. A board is a plain value: copy it to try something out.
class Board {
 public:
  static constexpr int columns = BoardLayout::Columns, usualRows = BoardLayout::UsualRows, mostRows = 100;

  Board() : Board(usualRows) {}
  explicit Board(int rows);

  int Rows() const { return static_cast<int>(_covered.size()) - 1; }
  int Cells() const { return static_cast<int>(_blocks.size()); }
  static int RowOf(int cell) { return cell >= 0 ? cell / columns : (cell - columns + 1) / columns; }
  static int ColumnOf(int cell) { return cell % columns; }
  bool IsOnBoard(int cell) const { return cell >= 0 && cell < Cells(); }

  const std::vector<Block>& Blocks() const { return _blocks; }
  bool HasBlockAt(int cell) const { return IsOnBoard(cell) && _blocks[static_cast<size_t>(cell)].IsThere(); }
  // The block whose left end lies there, or null. Its looks may be changed in place; where it lies and how
  // long it is changes only with Put and Take.
  Block* GetBlockAt(int cell) { return HasBlockAt(cell) ? &_blocks[static_cast<size_t>(cell)] : nullptr; }
  const Block* GetBlockAt(int cell) const { return const_cast<Board*>(this)->GetBlockAt(cell); }

  // Free cells are those that no block covers. The row above the board is always free, nothing else outside
  // is.
  bool IsFree(int cell) const;
  bool IsRowFull(int row) const { return _covered[static_cast<size_t>(row)] == fullRow; }
  bool IsRowEmpty(int row) const { return _covered[static_cast<size_t>(row)] == 0; }
  // How many rows high the blocks stand.
  int StackHeight() const;
  int FreeRows() const { return Rows() - StackHeight(); }
  bool IsAtTop() const { return FreeRows() <= 1; }  // one row more and the round is over
  // Whether this block could lie there: inside its row, on free cells.
  bool HasRoomFor(const Block& block) const;
  // How many rows the block can come down.
  int FallOf(const Block& block) const;

  // False, and nothing changes, when there is no room.
  bool Put(const Block& block);
  Block Take(int cell);

  // A board as it was saved: a record for each cell, in their order. None unless it is one that the game
  // could have written.
  static std::optional<Board> Read(const engine::Json& saved);
  static std::optional<Board> Of(std::span<const Block> blocks);

  bool operator==(const Board&) const = default;

 private:
  static constexpr uint8_t fullRow = 0xff;
  // The columns that a block covers, one bit each.
  static uint8_t ColumnsOf(const Block& block) {
    return static_cast<uint8_t>(((1u << block.length) - 1) << ColumnOf(block.pos));
  }
  std::vector<Block> _blocks;
  std::vector<uint8_t> _covered;  // one entry more than there are rows: above the board
};

}  // namespace game
