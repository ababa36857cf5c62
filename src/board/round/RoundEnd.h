#pragma once
#include "board/round/RoundResult.h"
#include "state/neighbours/Ads.h"

namespace game {

struct RoundStatus;

// A round is over, or the player begins another one: the saved round goes, results are reported, and an ad
// may come before the result is shown.
class RoundEnd {
 public:
  // --- the main game ---
  static void SaveLostRound(const RoundStatus& round);  // whoever leaves now comes back to its result
  static bool IsLostRoundLeft();                        // nothing new has begun since
  static void GameOver(RoundStatus& round);             // the result, perhaps after an ad
  static void OpenResult(RoundStatus& round);
  static void GameRestart(const RoundStatus& round);  // from the menu; the round still has to be counted
  static void GameOverRestart();                      // from the result; it has been counted
  // Counted once, when the round is over and no ad is left to be seen.
  static void FinishRound(const RoundStatus& round);
  static void MiniGamesSeen();  // their list lay over the board; the next round that is over reports it
  static RoundResult Result();  // of the round that is over; else how the running one stands

  // --- other boards ---
  static void JourneyGameOver(const Ads::Permission& ad);

 private:
  static void ForgetRound();   // nobody can go on with it
  static void RecordResult();  // among the player's bests, streaks and reports
  static void GradePlayer();   // how well they play, for the next rounds
};

}  // namespace game
