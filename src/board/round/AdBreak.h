#pragma once
#include "state/neighbours/Ads.h"
#include "state/records/InterAdsConfig.h"

namespace game {

// An ad that may come when the player begins a new round. Nobody waits for it: the round starts behind it.
class AdBreak {
 public:
  static void Offer(InterAdEntrance entrance, AdPlace place);
};

}  // namespace game
