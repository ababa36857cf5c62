#pragma once
#include <string_view>
#include <vector>

#include "board/rules/Block.h"

namespace game {

// A level map, as files write it: the blocks of a few rows, each its six numbers with "," between them and
// ";" after it.
class LevelMap {
 public:
  static std::vector<Row> Read(
      std::string_view map);  // the lowest row first; they have to rise in the other order
  static std::string Write(const std::vector<Row>& rows);
};

}  // namespace game
