#pragma once
#include <functional>
#include <string_view>

#include "state/neighbours/Ads.h"
#include "state/records/InterAdsConfig.h"

namespace game {

// An ad between two rounds or levels.
class AdBreak {
 public:
  // Before a round of the main game. Nobody waits for it: the round starts behind it.
  static void Offer(InterAdEntrance entrance, AdPlace place);
  // `then` goes on after the ad, or at once when none may come or is ready. The mode's name is for reports.
  // True when there is one.
  static bool Before(const Ads::Permission& permission, AdPlace place, std::string_view mode,
                     std::function<void()> then);
};

}  // namespace game
