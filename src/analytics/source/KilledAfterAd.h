#pragma once

namespace game {

// Some players kill the game while an ad fills the screen. The phone tells of a paid ad at once, but the game
// hears of it only when it goes on: an ad that was paid and never heard of has cost a player. Counted over
// three days on which he played.
class KilledAfterAd {
 public:
  static void AdPaid();
  static void Report();  // which part of all ads, to the remote configuration
};

}  // namespace game
