#pragma once

namespace game {

class AdServices;

// The game's ads. They come from pretended networks where the phone's settings want any; as shipped there are
// none, and what a video would bring is a gift.
class AdsRoom {
 public:
  static void Open();
  // From now on they come from these services, which must outlast the game.
  static void Open(AdServices& services);
};

}  // namespace game
