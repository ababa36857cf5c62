#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "base/DateTime.h"
#include "base/Fields.h"
#include "board/rules/Block.h"

namespace game {

// One slide of a recorded round, and what chance did in it.
struct SlidingData {
  int curStep = 0;
  int64_t slidingTime = 0;  // milliseconds since the record began
  Move moveData;
  std::vector<BlockColor> colors, secondColors;  // that gold took, in order
  std::vector<bool> block3to1_2s;                // how bronze cut each block of three: the short piece first
  std::vector<int> iceList;                      // cells that froze
  std::vector<int> unitScores;                   // what a cell was worth, clear by clear
  bool secondChance = false;                     // the player took one
  Fields(curStep, slidingTime, moveData, colors, secondColors, block3to1_2s, iceList, unitScores,
         secondChance)
};

// A round, or a part of it: a new part begins when the player comes back to the round, and after each tool.
// With the rows that rose and what chance did, the slides lead to the same board again. Each part is a file.
struct RecordBlocksData {
  int originScore = 0;
  std::optional<std::vector<Block>> originBlocks;  // the board it began with; none for a new round
  std::vector<Row> nextBlocks;                     // rows that joined the waiting ones at the end
  std::optional<std::vector<Row>> cacheBlocks;     // rows that waited then, when it began in mid-round
  std::vector<Row> nextClearBlocks;                // rows that went to the front
  std::vector<bool> isNextCearBlocks;              // for each new row: does it go to the front
  engine::DateTime originTime;
  std::map<int, SlidingData> slidingDatas;  // by step
  SlidingData opening;  // what chance did before the first slide, when rows rose by themselves
  Fields(originScore, originBlocks, nextBlocks, cacheBlocks, nextClearBlocks, isNextCearBlocks, originTime,
         slidingDatas, opening)
};

}  // namespace game
