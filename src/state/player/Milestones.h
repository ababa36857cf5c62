#pragma once
#include "state/records/AFData.h"
#include "state/records/TopRev.h"
#include "state/store/StoredValue.h"

namespace game {

// What has been reported already and isn't to be reported again: the milestones of the player's life with the
// game, and those of the day's earnings.
class Milestones {
 public:
  static StoredTable<AFData>& OfLife();
  static StoredTable<TopRev>& OfDay();
  static void BeginDay();
};

}  // namespace game
