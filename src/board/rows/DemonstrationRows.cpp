/*
 * Supplies the fixed rows of the demonstration and the single slide allowed on them. At turns one
 * row of the table into blocks; Slide takes its two cells from the guide and gives a move only
 * while a bronze block lies on the first.
 */
#include "board/rows/DemonstrationRows.h"

#include <array>
#include <vector>

#include "board/model/CurrentBoard.h"
#include "board/model/Demonstration.h"
#include "board/rows/RowGeneration.h"
#include "state/player/GuideProgress.h"
#include "state/records/SpecialKind.h"

namespace game {

namespace {

struct Bar {
  int length, column;
  SpecialKind special = SpecialKind::Plain;
};
// Each entry is a length and its first column. The second row fills columns 0 to 2 and 3, then 5
// and 6 with bronze, and leaves column 4 open.
const std::array<std::vector<Bar>, Demonstration::rows> rows{{{{3, 1}, {4, 4}},
                                                              {{3, 0}, {1, 3}, {2, 5, SpecialKind::Bronze}},
                                                              {{1, 3}, {2, 6}},
                                                              {{2, 0}, {2, 2}, {3, 5}},
                                                              {{1, 0}, {4, 1}, {2, 6}}}};

}  // namespace

Row DemonstrationRows::At(int place) {
  Row row;
  // A place outside the table, a negative one too, throws std::out_of_range.
  for (const Bar& bar : rows.at(static_cast<size_t>(place))) {
    Block& block = row.emplace_back(RowGeneration::MakeBlockOfLength(bar.length));
    block.pos = bar.column;
    block.special = bar.special;
  }
  return row;
}

std::optional<Move> DemonstrationRows::Slide() {
  if (!Demonstration::Current().isRunning) return {};
  auto [from, to] = GuideProgress::GuidePresetBlocks();
  if (CurrentBoard::SpecialKindAt(from) != SpecialKind::Bronze) return {};
  // The first value is the shift in columns: from column 5 to column 4 it is -1.
  return Move{Board::ColumnOf(to) - Board::ColumnOf(from), 0, from};
}

}  // namespace game
