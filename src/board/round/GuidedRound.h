#pragma once
#include <optional>

#include "base/Task.h"
#include "board/rules/Block.h"

namespace game {

// While the game shows a player how it is played, only the slide that it has asked for counts. After the last
// lesson the real game begins.
class GuidedRound {
 public:
  static std::optional<Move> AskedSlide();  // the one that counts now, if the game waits for one
  // A slide that has come most of the way that the lesson asks for counts as the whole. `cells` is how far
  // the block was really pushed.
  static int Helped(const Move& move, float cells);
  // False: the block goes back. An expected slide leads on to the next lesson.
  static bool Takes(const Move& move);

  static void BoardRests();        // the lesson may have been the last one
  static void LastWordsAreRead();  // over a board that rests already: it is the player's now

  // The guide that leads to the journey ends on an empty board: no more rows rise.
  static bool LeadsToJourney();
  static bool LeavesBoardEmpty();

 private:
  static void BeginRealGame();
  static engine::Task<> GoOnToJourney();
};

}  // namespace game
