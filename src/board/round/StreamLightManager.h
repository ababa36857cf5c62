#pragma once
#include <vector>

#include "app/SingletonComponent.h"
#include "base/Task.h"

namespace game {

// When a journey level lacks only one more item, light runs over the blocks that carry it, again and again,
// until the player touches one.
class StreamLightManager : public SingletonComponent<StreamLightManager> {
 public:
  void StartShowStreamLight();
  void StopShowStreamLight();

 private:
  std::vector<int> _posList;
  int _routine = 0;

  engine::Task<> ShowAgainAndAgain();
  void HideLight();
};

}  // namespace game
