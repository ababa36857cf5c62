#pragma once

namespace game {

// Brings the levels with a goal into the house: the daily challenge and the journey answer for themselves
// from then on.
class ModesRoom {
 public:
  static void Open();
};

}  // namespace game
