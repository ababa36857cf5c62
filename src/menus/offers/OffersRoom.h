#pragma once

namespace game {

// What the round offers in passing: tools in a chest, gold that asks first, help near the top.
class OffersRoom {
 public:
  static void Open();
};

}  // namespace game
