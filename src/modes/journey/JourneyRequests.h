#pragma once
#include "buses/Request.h"

namespace game {

// What the journey says to its board's screen, beside what every level says (modes/level/LevelRequests.h).

struct ShowJourneyWin {  // a loss has ShowJourneyResult
  static constexpr Wire wire = GameWire("ShowJourneySettlementDialog");
};

}  // namespace game
