#pragma once
#include <map>
#include <string>
#include <vector>

#include "modes/minigames/MiniGameOrder.h"
#include "state/store/StoredValue.h"

namespace game {

// How far the player is in each game with a lever, and what he gets on the way. The later a game comes, the
// more levels it has; behind the last one it goes on without end.
class MiniGameLevels {
 public:
  explicit MiniGameLevels(const MiniGameOrder& order) : _order(order) {}

  int Level(MiniGameType game);  // from 1
  void Set(MiniGameType game, int level);
  int Count(MiniGameType game) const;
  int Shown(MiniGameType game);     // -1: behind the last one
  int Reported(MiniGameType game);  // from 0, or -1

  static bool HasGifts();  // levels may have any
  std::vector<int> WithGifts(MiniGameType game) const;
  bool HasGift(MiniGameType game);  // the one that the player is at
  // The next gift, which counts as given from now on; "" when all have been.
  std::string TakeGift(MiniGameType game);

 private:
  using Numbers = std::map<std::string, int>;  // by the game's name

  const MiniGameOrder& _order;
  StoredTable<Numbers> _levels{"minigame_lv"}, _gifts{"minigame_have_rewarded_dic"};
};

}  // namespace game
