#pragma once
#include <span>

#include "board/rules/Block.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// The script of the guide, which a new player's first rows and pauses come from.
class Tutorial : public Neighbour<Tutorial> {
 public:
  virtual std::span<const Row> PresetRows() { return {}; }
  virtual int TargetRowsForStep(int /*step*/) { return 0; }  // how many rows the stack is meant to have
  // The slide that the step waits for: the cell of the block's left end, and one in the column where it has
  // to arrive. A single number: any slide will do. Nothing: the step doesn't look at slides.
  virtual std::span<const int> SlideOfStep(int /*step*/) { return {}; }
  virtual bool IsLastStep(int /*step*/) { return false; }
  virtual bool IsPauseStep(int /*step*/) { return false; }
  virtual bool NeedsIdleDelay() { return false; }
  virtual void BeginAnew() {}
  virtual int StepOffset() { return 0; }  // steps that its reports count before the first
};

}  // namespace game
