#pragma once
#include <string>

#include "state/neighbours/Neighbour.h"

namespace game {

// Bomber, hammer and shuffle, which the player may have for a limited time.
class ToolBox : public Neighbour<ToolBox> {
 public:
  virtual void Load() {}  // at the start, when everything else is there
  virtual bool IsAllowedHere() { return false; }
  // A cleared gold block opens the box instead of taking a colour.
  virtual bool ReplacesGold() { return false; }
  virtual int Side() { return 0; }  // of the board on which the box appears: 1 the right, else the left
  virtual void Appear() {}
  virtual void GoOn() {}  // its time runs again

  virtual std::string UsingToolName() { return ""; }
  virtual void EndUsing() {}

  // The first box is explained in two steps, while its time stands still.
  virtual int GuideStep() { return 0; }
  virtual void AddGuideStep() {}
  virtual void EndGuide() {}
};

}  // namespace game
