#pragma once
#include <span>
#include <vector>

#include "screen/guide/scripts/Lesson.h"

namespace game {

// A new player's first round. Its rows don't come by chance: each lesson brings those that its slide needs,
// and only that slide counts. The rows after the last lesson make the way into the real game gentle.
class TutorialScript {
 public:
  TutorialScript(std::vector<Lesson> lessons, std::vector<RowPicture> closingRows);
  virtual ~TutorialScript() = default;

  void BeginTutorial();  // the first row is wanted
  std::span<const Row> GuideRows() const { return _rows; }

  virtual void BeginAnew() {}  // the same round once more

  // Null when the step has nothing to show.
  const Lesson* GetStepData(int step) const;
  int MinStackHeight(int step) const;

  // The round waits a moment before it is the player's turn again.
  virtual bool NeedsIdleDelay() const { return false; }
  // The round stops before a full row is cleared, so that Kip can say what happens.
  virtual bool IsPauseStep(int /*step*/) const { return false; }
  virtual bool IsGuideFinished(int step) const;

 private:
  std::vector<Lesson> _lessons;
  std::vector<Row> _rows;
  bool _hasBegun = false;
};

}  // namespace game
