#pragma once
#include <string>
#include <string_view>

#include "board/rules/Board.h"

namespace game {

// Boards as one sees them: the highest row first, a run of the same letter is a block, a point is water. Big
// letters are special: G gold, B bronze, S stone, F frozen (two layers of ice).
//
//   Picture("aa......"
//           "aabbbcc.")
Board Picture(std::string_view cells);

// The board back as such a picture, with a line break behind each row and without the empty rows above. In
// each row plain blocks are called a, b, c ... from the left, so that equal boards give equal pictures.
std::string Drawn(const Board& board);

}  // namespace game
