#pragma once
#include <vector>

#include "app/SingletonComponent.h"
#include "base/Task.h"

namespace game {

// When a journey level lacks only one more item, light runs over the blocks that carry it, again and again,
// until the player touches one.
class LastItemLight : public SingletonComponent<LastItemLight> {
 public:
  void Begin();
  void End();

 private:
  std::vector<int> _lit;
  int _routine = 0;

  engine::Task<> ShineAgainAndAgain();
  void HideLight();
};

}  // namespace game
