#pragma once
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// A level's start board, as its file writes it: "2,3,9;1,0,12" are two blocks, each with its length, colour
// and the cell of its left end, then whatever else the block has. Colour 0 stands for 1.
class LevelUtils {
 public:
  using Block = std::vector<int>;
  // From the row to its blocks; their cell has become a column. Row 0 lies at the bottom.
  using Rows = std::map<int, std::vector<Block>>;

  // A block that can't be read costs itself and a line in the log, which counts the blocks from 1.
  static std::vector<Block> ReadBlocks(std::span<const std::string_view> items);
  static Rows MapStrToLevelDic(std::string_view map, int columns);
};

}  // namespace game
