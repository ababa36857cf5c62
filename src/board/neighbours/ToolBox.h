#pragma once
#include <string>

#include "state/neighbours/Neighbour.h"

namespace game {

// Bomber, hammer and shuffle, which the player may have for a limited time.
class ToolBox : public Neighbour<ToolBox> {
 public:
  // A cleared gold block opens the box instead of taking a colour.
  virtual bool ReplacesGold() { return false; }
  virtual std::string UsingToolName() { return ""; }
  virtual void EndUsing() {}

  // The first box is explained in two steps, while its time stands still.
  virtual int GuideStep() { return 0; }
  virtual void AddGuideStep() {}
  virtual void EndGuide() {}
};

}  // namespace game
