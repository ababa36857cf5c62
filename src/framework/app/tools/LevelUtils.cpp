#include "app/tools/LevelUtils.h"

#include "app/Tools.h"
#include "base/Log.h"

namespace game {

namespace {

constexpr size_t colorPlace = 1, cellPlace = 2;

std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> parts;
  for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1))
    parts.emplace_back(text.substr(0, end));
  parts.emplace_back(text);
  return parts;
}

void ReportBlock(size_t place) { engine::Log::Error("关卡map配置错误，关卡ID为 {}", place + 1); }

}  // namespace

std::vector<LevelUtils::Block> LevelUtils::ReadBlocks(std::span<const std::string> items) {
  std::vector<Block> blocks;
  for (size_t i = 0; i < items.size(); ++i) {
    if (items[i].empty()) {
      ReportBlock(i);
      continue;
    }
    Block& block = blocks.emplace_back();
    for (const std::string& part : Split(items[i], ',')) block.push_back(Tools::CastValueInt(part));
    if (block.size() > colorPlace && block[colorPlace] == 0) block[colorPlace] = 1;
  }
  return blocks;
}

LevelUtils::Rows LevelUtils::MapStrToLevelDic(std::string_view map, int columns) {
  Rows rows;
  std::vector<Block> blocks = ReadBlocks(Split(map, ';'));
  for (size_t i = 0; i < blocks.size(); ++i) {
    Block& block = blocks[i];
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
