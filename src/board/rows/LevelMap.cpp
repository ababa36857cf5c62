#include "board/rows/LevelMap.h"

#include <fmt/format.h>

#include "app/tools/LevelUtils.h"
#include "board/rules/Board.h"

namespace game {

namespace {

Block BlockOf(LevelUtils::Block numbers) {
  engine::Json record;
  numbers.resize(6);
  engine::ToJson(numbers, record);
  return engine::FromJson<Block>(record);
}

}  // namespace

std::vector<Row> LevelMap::Read(std::string_view map) {
  std::vector<Row> rows;
  if (map.empty()) return rows;
  for (auto& [row, blocks] : LevelUtils::MapStrToLevelDic(map, Board::columns)) {
    Row& made = rows.emplace_back();
    for (auto& block : blocks) made.push_back(BlockOf(block));
  }
  return rows;
}

std::string LevelMap::Write(const std::vector<Row>& rows) {
  std::string map;
  for (size_t row = 0; row < rows.size(); ++row)
    for (const Block& block : rows[row])
      map += fmt::format("{}{},{},{},{},{},{}", map.empty() ? "" : ";", block.length,
                         static_cast<int>(block.color), static_cast<int>(row) * Board::columns + block.pos,
                         static_cast<int>(block.special), block.ice, block.prop);
  return map;
}

}  // namespace game
