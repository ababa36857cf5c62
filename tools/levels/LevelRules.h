#pragma once
#include <string>
#include <vector>

#include "board/rules/Board.h"

namespace game {

// The rows of a level's map, the lowest first.
using Picture = std::vector<Row>;

// What every level that ships must keep to, so that it begins as it was drawn.
class LevelRules {
 public:
  static constexpr int lowest = 4, highest = 6;  // rows of a picture

  // What is wrong with it, in words; "" when nothing is.
  static std::string Complaint(const Picture& picture, int lowestRows = lowest);
  // The same for rows that come up one by one: they only have to fit.
  static std::string ComplaintOfRows(const Picture& rows);

  static Board BoardOf(const Picture& picture);
  static Picture PictureOf(const Board& board);
};

}  // namespace game
