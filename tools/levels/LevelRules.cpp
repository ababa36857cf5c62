#include "LevelRules.h"

#include <fmt/format.h>

#include "board/rules/Rules.h"
#include "state/records/SpecialKind.h"

namespace game {

Board LevelRules::BoardOf(const Picture& picture) {
  Board board;
  for (size_t row = 0; row < picture.size(); ++row)
    for (Block block : picture[row]) {
      block.pos += static_cast<int>(row) * Board::columns;
      board.Put(block);
    }
  return board;
}

Picture LevelRules::PictureOf(const Board& board) {
  Picture picture(static_cast<size_t>(board.StackHeight()));
  for (Block block : board.Blocks()) {
    if (!block.IsThere()) continue;
    auto row = static_cast<size_t>(Board::RowOf(block.pos));
    block.pos = Board::ColumnOf(block.pos);
    picture[row].push_back(block);
  }
  return picture;
}

std::string LevelRules::ComplaintOfRows(const Picture& rows) {
  for (size_t row = 0; row < rows.size(); ++row) {
    if (rows[row].empty()) return fmt::format("row {} is empty", row);
    Board alone;
    for (const Block& block : rows[row]) {
      if (block.color == BlockColor::None || !IsKnown(block.color) || !IsKnown(block.special))
        return fmt::format("row {}, column {}: no such block", row, block.pos);
      if (!alone.Put(block)) return fmt::format("row {}, column {}: there is no room for it", row, block.pos);
    }
    if (alone.IsRowFull(0)) return fmt::format("row {} is full", row);
  }
  return "";
}

std::string LevelRules::Complaint(const Picture& picture, int lowestRows) {
  int height = static_cast<int>(picture.size());
  if (height < lowestRows || height > highest)
    return fmt::format("{} rows high, but {} to {} are asked for", height, lowestRows, highest);
  std::string ofRows = ComplaintOfRows(picture);
  if (!ofRows.empty()) return ofRows;
  return rules::CanAnyBlockFall(BoardOf(picture)) ? "something would fall at once" : "";
}

}  // namespace game
