#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

#include "board/rules/Board.h"
#include "state/records/SpecialKind.h"

namespace game {

// Boards as one sees them: the highest row first, a run of the same letter is a block, a point is water. Big
// letters are special: G gold, B bronze, S stone, F frozen (two layers of ice).
//
//   Picture("aa......"
//           "aabbbcc.")
inline Board Picture(std::string_view cells) {
  if (cells.size() % Board::columns != 0) throw std::invalid_argument("a row has 8 cells");
  Board board;
  int rows = static_cast<int>(cells.size()) / Board::columns;
  for (int row = 0; row < rows; ++row) {
    std::string_view line =
        cells.substr(static_cast<size_t>((rows - 1 - row) * Board::columns), Board::columns);
    for (size_t left = 0, right; left < line.size(); left = right) {
      for (right = left + 1; right < line.size() && line[right] == line[left]; ++right) {
      }
      if (line[left] == '.') continue;
      Block block{.length = static_cast<int>(right - left),
                  .color = BlockColor::Blue,
                  .pos = row * Board::columns + static_cast<int>(left)};
      if (line[left] == 'G') block.special = SpecialKind::Gold;
      if (line[left] == 'B') block.special = SpecialKind::Bronze;
      if (line[left] == 'S') block.special = SpecialKind::Stone;
      if (line[left] == 'F') block.ice = 2;
      board.Put(block);
    }
  }
  return board;
}

// The board back as such a picture, with a line break behind each row and without the empty rows above. In
// each row plain blocks are called a, b, c ... from the left, so that equal boards give equal pictures.
inline std::string Drawn(const Board& board) {
  std::string picture;
  for (int row = board.StackHeight() - 1; row >= 0; --row) {
    std::string line(Board::columns, '.');
    char next = 'a';
    for (int column = 0; column < Board::columns; ++column) {
      const Block* block = board.GetBlockAt(row * Board::columns + column);
      if (!block) continue;
      char letter = next++;
      if (block->special == SpecialKind::Gold) letter = 'G';
      if (block->special == SpecialKind::Bronze) letter = 'B';
      if (block->special == SpecialKind::Stone) letter = 'S';
      if (block->IsFrozen()) letter = 'F';
      line.replace(static_cast<size_t>(column), static_cast<size_t>(block->length),
                   static_cast<size_t>(block->length), letter);
    }
    picture += line + "\n";
  }
  return picture;
}

}  // namespace game
