#pragma once
#include <string>
#include <vector>

#include "host/beans/Ads.h"
#include "state/records/AdFacts.h"

namespace game {

// Which ad units the remote configuration has for this player: by the days since he came, and others for his
// first loads in a session or on a day.
class WaterfallUnits {
 public:
  static WaterfallConfig Config(AdKind format);
  static WaterfallHMLId OfAge(AdKind format);

  struct First {
    bool isNewPeriod = false;  // loads are counted from 1 again
    std::vector<WaterfallPreTimesId> units;
  };
  static First BeginPeriod(AdKind format);
  // "": the ladder has its turn.
  static std::string UnitFor(const std::vector<WaterfallPreTimesId>& first, int load);
};

}  // namespace game
