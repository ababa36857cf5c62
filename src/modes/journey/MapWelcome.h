#pragma once
#include "state/store/StoredValue.h"

namespace game {

// Whether the journey's map opens by itself when the game starts. Whoever has left it again and again without
// a level is spared it for a while.
class MapWelcome {
 public:
  void Load();
  bool GameStarts();  // true when the map opens; asked once in each start
  void BeginAnew();   // the player likes it after all

 private:
  // Starts that no level followed, and how many more leave the map closed because of that.
  StoredValue<int> _idleStarts{"NotPlaySessionCount"}, _quietStarts{"NotOpenMapCd"};
};

}  // namespace game
