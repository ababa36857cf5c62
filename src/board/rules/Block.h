#pragma once
#include <vector>

#include "base/Fields.h"

namespace game {

enum class SpecialKind;  // plain, bronze, gold, stone ...
enum class BlockColor { None, Blue, Green, Pink, Red, Yellow, Count };

bool IsKnown(BlockColor color);  // what was saved or sent may hold any number

// One block: a horizontal bar in one row. The board, the rising rows, the saved round and the screen's views
// all carry this record; in JSON it is an array of its six numbers.
struct Block {
  static constexpr int longest = 4;  // cells

  int length = 0;  // cells it covers; 0 is no block at all
  BlockColor color = BlockColor::None;
  int pos = 0;  // the cell of its left end, counted from the lower left; in a row still to rise, the column
  SpecialKind special{};  // plain
  int ice = 0;            // above 1 it is frozen: a cleared row takes one layer and leaves the block
  int prop = 0;           // carried along

  bool IsThere() const { return length != 0; }
  bool IsFrozen() const { return ice > 1; }
  bool IsPlain() const { return special == SpecialKind{}; }
  bool IsStone() const;  // never pushed
  // The same kind of block, somewhere else and of another length: what a cut leaves.
  Block Piece(int newLength, int newPos) const { return {newLength, color, newPos, special, ice, prop}; }
  bool operator==(const Block&) const = default;
};

// A row that is still to rise: blocks from left to right, with gaps between them.
using Row = std::vector<Block>;

// Where a block goes: columns to the right, rows up, from the cell of its left end. One of the two is 0.
struct Move {
  int dx = 0, dy = 0, cell = 0;
  bool operator==(const Move&) const = default;
};

void ToJson(const Block& block, engine::Json& into);
void FromJson(const engine::Json& json, Block& into);
void ToJson(const Move& move, engine::Json& into);
void FromJson(const engine::Json& json, Move& into);

}  // namespace game
