#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "board/rules/Block.h"

namespace game {

// A row that is still to rise, as its author draws it: eight cells from the left, a capital begins a block
// and small letters go on with it. The letter is the colour (Blue, Green, Pink, Red, Yellow), a point is a
// gap; a digit begins a blue block that bears the gem of that number.
using RowPicture = std::string_view;
std::vector<Row> ReadRows(std::span<const RowPicture> pictures);

// One thing that the first round teaches: rows that rise, and the slide for which they are made.
struct Lesson {
  std::vector<RowPicture> rows;
  // The cell of the block's left end, and a cell in the column where it has to arrive, in the row where the
  // block comes to rest. A single number: any slide will do.
  std::vector<int> slide;
  std::string_view text;       // id of what Kip says
  int minStackHeight = 2;      // rows rise until the stack is that high
  bool showsGoals = false;     // gems in the blocks count, as in a level of the journey
  bool showsReadyRow = false;  // the slide makes room for the row that rises next
};

// What several scripts teach alike.
namespace lessons {
Lesson DropIntoTheGap(std::string_view text = "");  // the block above a gap slides over it and falls in
Lesson Cascade(std::string_view text = "");         // one slide sets off clear after clear
Lesson FillTheGap();
Lesson FillTheNextGap();
}  // namespace lessons

}  // namespace game
