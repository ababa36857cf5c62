#pragma once
#include <string>

#include "state/neighbours/Neighbour.h"

namespace game {

// Through which advertisement the player came to the game, if any. It decides which mini game is announced.
class InstallSource : public Neighbour<InstallSource> {
 public:
  virtual bool IsNonOrganic() { return false; }  // came through one
  virtual std::string GetMediaSource() { return ""; }
  virtual std::string GetMaterialName() { return ""; }
  virtual std::string GetMaterialType() { return ""; }
  virtual std::string GetMatchedMiniGame() { return ""; }
  virtual void CompleteConversion() {}  // who hasn't come through one by now came alone
};

}  // namespace game
