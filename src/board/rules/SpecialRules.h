#pragma once
#include <array>
#include <vector>

#include "board/rules/Board.h"

// What special blocks do to others when they are cleared: bronze cuts those above and below it in two, gold
// takes a colour with it.
namespace game::rules {

// The cells of the blocks that touch this one from above and below.
std::vector<int> GetNeighboursAboveAndBelow(const Board& board, const Block& block);
bool CanBeCut(const Block& block);
// Leaves two pieces where the block was. Of three cells the first piece gets one, or two.
enum class Cut { ShortFirst, LongFirst };
std::array<Block, 2> CutBlock(Board& board, int cell, Cut cut);

// The cells of all plain blocks, by colour; blue is the first.
using ByColor = std::array<std::vector<int>, static_cast<size_t>(BlockColor::Count) - 1>;
ByColor GetPlainBlocksByColor(const Board& board);

}  // namespace game::rules
