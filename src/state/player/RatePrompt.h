#pragma once
#include <string_view>

namespace game {

// The moments at which the game may ask for a rating.
enum class PopupEntrance { round_start, laugh, new_best };

// Whether this is a good moment to ask the player for a rating: not too often, not too early, and after
// something nice. Before such a moment a few rounds end without an ad.
class RatePrompt {
 public:
  // True when the player is to be asked now. Else it may begin the rounds without ads before the next prompt.
  static bool TakeRateTurn(PopupEntrance entrance);
  static void RecordRateShown();
  static void ResetRateDayCounters();
  // A round is over: true when its ad is left out for the sake of the next prompt.
  static bool ConsumeRateSkipAdTime();

  static int RateDayRound();
  static void AddRateDayRound();
  static int RateLaughCount();
  static void AddRateLaugh();
  static void AddRateNewBest();
  static int RateShownCount();
  static int RateCloseTimes();
  static void AddRateCloseTimes();
  static void MarkRated();
  static void MarkEvaluated();  // reports the rating, once

 protected:
  static void LoadRate();
  static void RollRateDay();
};

}  // namespace game
