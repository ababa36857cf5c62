#pragma once
#include "state/neighbours/Neighbour.h"

namespace game {

// The daily challenge: its levels are played on the main game's board but must not touch the main game's
// progress.
class LevelGame : public Neighbour<LevelGame> {
 public:
  virtual bool IsPlaying() { return false; }
  virtual bool IsGuideVariant() { return false; }  // levels that belong to the guide
  virtual void DropOldData() {}
  virtual void LoadCalendar() {}
};

}  // namespace game
