#include "app/tools/LevelUtils.h"

#include "app/Tools.h"
#include "base/Log.h"
#include "base/Strings.h"

namespace game {

namespace {

constexpr size_t colorPlace = 1, cellPlace = 2;

LevelUtils::Block ReadBlock(std::string_view item) {
  LevelUtils::Block block;
  if (item.empty()) return block;
  for (std::string_view part : engine::Split(item, ',')) block.push_back(Tools::CastValueInt(part));
  if (block.size() > colorPlace && block[colorPlace] == 0) block[colorPlace] = 1;
  return block;
}

void ReportBlock(size_t place) { engine::Log::Error("关卡map配置错误，关卡ID为 {}", place + 1); }

}  // namespace

std::vector<LevelUtils::Block> LevelUtils::ReadBlocks(std::span<const std::string_view> items) {
  std::vector<Block> blocks;
  for (size_t i = 0; i < items.size(); ++i) {
    Block block = ReadBlock(items[i]);
    if (block.empty()) {
      ReportBlock(i);
    } else {
      blocks.push_back(std::move(block));
    }
  }
  return blocks;
}

LevelUtils::Rows LevelUtils::MapStrToLevelDic(std::string_view map, int columns) {
  Rows rows;
  std::vector<std::string_view> items = engine::Split(map, ';');
  for (size_t i = 0; i < items.size(); ++i) {
    Block block = ReadBlock(items[i]);
    if (block.size() <= cellPlace || block[cellPlace] < 0) {
      ReportBlock(i);
      continue;
    }
    int row = block[cellPlace] / columns;
    block[cellPlace] %= columns;
    rows[row].push_back(std::move(block));
  }
  return rows;
}

}  // namespace game
