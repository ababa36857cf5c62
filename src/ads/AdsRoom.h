#pragma once

namespace game {

class AdServices;

// From now on the game's ads come from these services, which must outlast it.
class AdsRoom {
 public:
  static void Open(AdServices& services);
};

}  // namespace game
