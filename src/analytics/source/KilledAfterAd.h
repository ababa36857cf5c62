#pragma once

namespace game {

// Some players kill the game while an ad fills the screen. An ad is paid as soon as it is there, but the game
// goes on only when it has closed: one that was paid and behind which the game never went on has cost a
// player. Counted over three days on which he played.
class KilledAfterAd {
 public:
  static void AdPaid();
  static void Report();  // which part of all ads, to the remote configuration
};

}  // namespace game
