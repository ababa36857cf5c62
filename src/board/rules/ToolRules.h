#pragma once
#include <map>
#include <vector>

#include "board/rules/Board.h"

// What the tools do to a board: the bomber takes the longest blocks, the shuffle moves all.
namespace game::rules {

// The cells of so many blocks: the longest first, then the lower ones, then from the left. Gold is spared.
std::vector<int> GetLongestBlocks(const Board& board, int most);
// Each row goes to another one, as long as there is one left, and its blocks and gaps change places. Tells
// where each block went.
std::map<int, int> ShuffleBlocks(Board& board);

}  // namespace game::rules
