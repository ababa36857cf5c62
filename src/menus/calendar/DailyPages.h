#pragma once

namespace game {

// The screens of the daily challenge.
class DailyPages {
 public:
  static void Open();  // makes them known
};

}  // namespace game
