#pragma once
#include "base/Task.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// What the player has won and keeps: badges, wallpapers, finds.
class Collections : public Neighbour<Collections> {
 public:
  virtual engine::Task<> Load() { co_return; }  // at the start; fails by throwing and may be tried again
  virtual void Offer(int /*item*/) {}           // it can be won, and is shown as missing
  virtual void Collect(int /*item*/) {}         // it is won; a second time changes nothing
  virtual bool IsCollected(int /*item*/) { return false; }
  virtual bool HasNews() { return false; }                // something that the player hasn't looked at yet
  virtual bool IsOnDevice(int /*item*/) { return true; }  // its pictures are
  virtual void AddGroup(int /*collection*/, int /*journey*/) {}
  virtual void AddMiniGameGroup() {}
};

}  // namespace game
