#pragma once

namespace game {

// Brings our own servers into the house: from now on they hear what the game reports, beside the phone.
class AnalyticsRoom {
 public:
  static void Open();
};

}  // namespace game
