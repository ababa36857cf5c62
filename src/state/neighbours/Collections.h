#pragma once
#include "base/Task.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// What the player has won and keeps: badges, wallpapers, finds.
class Collections : public Neighbour<Collections> {
 public:
  virtual engine::Task<> Load() { co_return; }  // at the start; fails by throwing and may be tried again
  virtual bool HasNews() { return false; }      // something that the player hasn't looked at yet
  virtual bool IsOnDevice(int /*item*/) { return true; }  // its pictures are
};

}  // namespace game
