#pragma once
#include "app/Lasting.h"

namespace game {

// Help near the top for a video: a badge on a long block, and a strip across the board. No configuration
// turns them on.
struct DangerOffers {
  bool hasBadge = false, hasStrip = false;
  bool isArmed = false, isBlocked = false;  // a video may be taken now

  static DangerOffers& Current() { return Lasting<DangerOffers>(); }
};

}  // namespace game
