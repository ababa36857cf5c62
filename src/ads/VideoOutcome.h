#pragma once
#include "state/neighbours/Ads.h"

namespace game {

// What the round remembers, and the reports hear, of a video that is over or of the gift in its place.
class VideoOutcome {
 public:
  static void Note(VideoReward what, bool isRewarded);
};

}  // namespace game
