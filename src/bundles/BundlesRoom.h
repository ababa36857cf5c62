#pragma once

namespace game {

// Brings downloads into the house: pages that ask for content are answered here.
class BundlesRoom {
 public:
  static void Open();
};

}  // namespace game
