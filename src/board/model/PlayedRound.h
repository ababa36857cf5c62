#pragma once
#include "base/Random.h"

namespace game {

class Board;
struct RoundStatus;

// The round that is played, as those rules see it that clear its blocks, freeze them and help the player.
// Whoever leads the round hands it to them; a test makes one of its own.
struct PlayedRound {
  Board& board;
  RoundStatus& counts;
  int step = 0;              // the slide in its record
  bool isReplaying = false;  // the record says what is otherwise left to chance
  engine::Random& random = engine::Random::Shared();

  static PlayedRound Current();
};

}  // namespace game
