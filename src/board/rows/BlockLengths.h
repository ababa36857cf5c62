#pragma once

namespace game {

struct PlayedRound;

// How long new blocks are. A level with a goal says it itself; in the main game the configuration or a tuning
// table does, and with the player's slides the blocks change.
class BlockLengths {
 public:
  // The length of one more block. Without singles, where the configuration draws it.
  static int Draw(const PlayedRound& round, bool noSingles = false);
  static void FollowSlides(int slides);  // from now on the table's row for so many slides holds
  static void Reset();
};

}  // namespace game
