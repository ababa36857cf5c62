/*
 * Turns drawn rows into blocks and holds the lessons that scripts share. Cells count from the
 * left, eight to a row, starting with the bottom row; in a drawing the bottom row comes last. So
 * in a lesson of two rows, cell 11 is column 3 of the first one drawn.
 */
#include "screen/guide/scripts/Lesson.h"

#include "state/records/SpecialKind.h"

namespace game {

namespace {

Block Begin(char letter, int column) {
  constexpr std::string_view colors = ".BGPRY";
  // One less than the first gem, so that '1' gives Collect_1 itself and '3' the second after it.
  constexpr int firstGem = static_cast<int>(SpecialKind::Collect_1) - 1;
  Block block{.length = 1, .color = BlockColor::Blue, .pos = column};
  if (letter >= '1' && letter <= '4') {
    block.special = static_cast<SpecialKind>(firstGem + letter - '0');
  } else {
    // The letter's place in `colors` is cast to the colour, so the string must keep the order of
    // BlockColor; the point fills place 0.
    block.color = static_cast<BlockColor>(colors.find(letter));
  }
  return block;
}

Row ReadRow(RowPicture picture) {
  Row row;
  for (int column = 0; column < static_cast<int>(picture.size()); ++column) {
    char letter = picture[static_cast<size_t>(column)];
    if (letter == '.') continue;
    if (letter >= 'a') {
      // This lengthens the latest block, whatever the small letter is, so a picture must not begin
      // with one. ".Pp..Ppp" gives a block of 2 at column 1 and one of 3 at column 5.
      ++row.back().length;
    } else {
      row.push_back(Begin(letter, column));
    }
  }
  return row;
}

}  // namespace

std::vector<Row> ReadRows(std::span<const RowPicture> pictures) {
  std::vector<Row> rows;
  for (RowPicture picture : pictures) rows.push_back(ReadRow(picture));
  return rows;
}

Lesson lessons::DropIntoTheGap(std::string_view text) {
  return {.rows = {".BbBbb..",  //
                   "GgGgg..."},
          .slide = {11, 5},
          .text = text};
}

// Bb moves to columns 6 and 7, and the single R that lay on it falls into the gap of the Ggg row,
// which clears. Bb then drops to fill the row of Rrr and Yyy, and after that Rr reaches the bottom
// row and fills it.
Lesson lessons::Cascade(std::string_view text) {
  return {.rows = {"...R....",  //
                   "Rr.Bb...",  //
                   "Ggg.Pppp",  //
                   "RrrYyy..",  //
                   "..BbbbGg"},
          .slide = {27, 30},
          .text = text,
          .minStackHeight = 5};
}

Lesson lessons::FillTheGap() {
  return {.rows = {"BbbBb...",  //
                   "GgGggg.."},
          .slide = {11, 6},
          .text = "110037"};
}

// Counts on FillTheGap having come before: its leftover Bbb lies on Pp, and falls into columns 0
// to 2 when Pp moves to column 3, which completes the row.
Lesson lessons::FillTheNextGap() { return {.rows = {".Pp..Ppp"}, .slide = {1, 3}, .text = "110039"}; }

}  // namespace game
