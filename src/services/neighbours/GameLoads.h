#pragma once
#include "base/Task.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// What the rooms above have to load before there is anything to play. Each load fails by throwing and may
// then be tried again.
class GameLoads : public Neighbour<GameLoads> {
 public:
  virtual engine::Task<> BoardTables() { co_return; }
  virtual engine::Task<> Collections() { co_return; }
  virtual engine::Task<> DailyChallenge() { co_return; }
  virtual engine::Task<> Journey() { co_return; }
  virtual void TimeLimitedRewards() {}  // when all others are there
};

}  // namespace game
