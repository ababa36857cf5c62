#pragma once
#include <string>

#include "state/neighbours/Neighbour.h"

namespace game {

// Bomber, hammer and shuffle, which the player may have for a limited time.
class ToolBox : public Neighbour<ToolBox> {
 public:
  virtual bool ReplacesGold() {
    return false;
  }  // a cleared gold block opens the box instead of taking a colour
  virtual std::string UsingToolName() { return ""; }
  virtual void EndUsing() {}
};

}  // namespace game
