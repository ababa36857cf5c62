#include "board/rules/Board.h"

#include <utility>

#include "state/records/SpecialKind.h"

namespace game {

Board::Board(int rows)
    : _blocks(static_cast<size_t>(rows * columns)), _covered(static_cast<size_t>(rows) + 1) {}

bool Board::IsFree(int cell) const {
  if (cell < 0 || cell >= Cells() + columns) return false;
  return !(_covered[static_cast<size_t>(cell / columns)] >> ColumnOf(cell) & 1);
}

int Board::StackHeight() const {
  for (int row = Rows(); row > 0; --row)
    if (!IsRowEmpty(row - 1)) return row;
  return 0;
}

bool Board::HasRoomFor(const Block& block) const {
  if (!IsOnBoard(block.pos) || block.length < 1 || ColumnOf(block.pos) + block.length > columns) return false;
  return !(_covered[static_cast<size_t>(RowOf(block.pos))] & ColumnsOf(block));
}

int Board::FallOf(const Block& block) const {
  uint8_t below = ColumnsOf(block);
  int row = RowOf(block.pos), fallen = 0;
  while (fallen < row && !(_covered[static_cast<size_t>(row - fallen - 1)] & below)) ++fallen;
  return fallen;
}

bool Board::Put(const Block& block) {
  if (!HasRoomFor(block)) return false;
  _blocks[static_cast<size_t>(block.pos)] = block;
  _covered[static_cast<size_t>(RowOf(block.pos))] |= ColumnsOf(block);
  return true;
}

Block Board::Take(int cell) {
  if (!HasBlockAt(cell)) return {};
  Block taken = std::exchange(_blocks[static_cast<size_t>(cell)], {});
  _covered[static_cast<size_t>(RowOf(cell))] &= static_cast<uint8_t>(~ColumnsOf(taken));
  return taken;
}

std::optional<Board> Board::Read(const engine::Json& saved) {
  for (const engine::Json& record : saved.Items()) {
    if (record.Size() != 6) return {};
    for (const engine::Json& number : record.Items())
      if (!number.IsInt()) return {};
  }
  return Of(engine::FromJson<std::vector<Block>>(saved));
}

std::optional<Board> Board::Of(std::span<const Block> blocks) {
  size_t rows = blocks.size() / columns;
  if (blocks.size() % columns != 0 || rows < usualRows || rows > mostRows) return {};
  Board board(static_cast<int>(rows));
  for (size_t cell = 0; cell < blocks.size(); ++cell) {
    const Block& block = blocks[cell];
    if (!block.IsThere()) continue;
    if (!IsKnown(block.color) || !IsKnown(block.special)) return {};
    if (block.length > Block::longest || block.pos != static_cast<int>(cell) || !board.Put(block)) return {};
  }
  return board;
}

}  // namespace game
