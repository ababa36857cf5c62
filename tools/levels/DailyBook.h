#pragma once

namespace game {

// All levels of the daily challenge and the calendar that they follow.
class DailyBook {
 public:
  static void Make();  // into content/host/tables
};

}  // namespace game
