#pragma once
#include <vector>

#include "base/Random.h"
#include "board/rules/Block.h"
#include "state/neighbours/MiniGames.h"

namespace game {

// The blocks that a round with a lever begins with: a stack at rest, up to a hundred rows high, into which
// the world sinks. There are three for each difficulty; one that isn't on the phone is replaced by another.
class LeverStack {
 public:
  void Load(MiniGameType game, int difficulty);
  void Clear() { _blocks.clear(); }

  bool IsThere() const { return !_blocks.empty(); }
  int Id() const { return _id; }
  int Height() const;  // in rows
  // One entry a cell, from the lower left on, as in a saved board.
  const std::vector<Block>& Blocks() const { return _blocks; }

  // Lays rows upon the blocks until the stack is so high. Each lies still, covers so many cells at least and
  // has room for a slide or two.
  static void PileUp(std::vector<Block>& blocks, int height, int fewestCells, engine::Random& luck);

 private:
  std::vector<Block> _blocks;
  int _id = 0;
};

}  // namespace game
