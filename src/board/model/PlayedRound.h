#pragma once
#include "base/Random.h"
#include "board/model/Demonstration.h"
#include "state/records/SpecialSettings.h"

namespace game {

class Board;
struct RoundStatus;

// The round that is played, as its rules see it: those that make its rows, clear its blocks, freeze them and
// help the player. Whoever leads the round hands it to them; a test makes one of its own.
struct PlayedRound {
  // Who plays, at this moment.
  struct Player {
    int score = 0, bestScore = 0, rounds = 0;
    bool isInGuide = false;
    int guideStep = 0;
  };

  Board& board;
  RoundStatus& counts;
  int step = 0;              // the slide in its record
  bool isReplaying = false;  // the record says what is otherwise left to chance
  engine::Random& random = engine::Random::Shared();
  Player player = {};
  SpecialSettings specials = {};
  Demonstration& demonstration = Demonstration::Current();

  static PlayedRound Current();
};

}  // namespace game
