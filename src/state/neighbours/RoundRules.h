#pragma once
#include "base/Task.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// What the board and the guide know about the round.
class RoundRules : public Neighbour<RoundRules> {
 public:
  virtual engine::Task<> Load() { co_return; }  // at the start; fails by throwing and may be tried again
  virtual int UnitScoreFor(int /*score*/) { return 1; }  // what one cleared cell is worth at that score
  virtual bool IsLastGuideStep(int /*step*/) { return false; }
  virtual int GuideStepOffset() { return 0; }       // steps that the guide counts apart
  virtual bool HasScriptedRows() { return false; }  // the guide decides what comes next
  virtual void RecordFromHere() {}  // the guide is over: the round's record begins with this board
};

}  // namespace game
