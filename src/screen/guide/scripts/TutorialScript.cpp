/*
 * Keeps the lessons and one continuous list of rows for them, and answers questions about a step,
 * which is an index into the lessons.
 */
#include "screen/guide/scripts/TutorialScript.h"

#include "host/PlatformBridge.h"
#include "state/neighbours/Reports.h"

namespace game {

TutorialScript::TutorialScript(std::vector<Lesson> lessons, std::vector<RowPicture> closingRows)
    : _lessons(std::move(lessons)) {
  std::vector<RowPicture> pictures;
  for (const Lesson& lesson : _lessons)
    pictures.insert(pictures.end(), lesson.rows.begin(), lesson.rows.end());
  // The closing rows go last, so that they rise only after those of the lessons.
  pictures.insert(pictures.end(), closingRows.begin(), closingRows.end());
  _rows = ReadRows(pictures);
}

void TutorialScript::BeginTutorial() {
  // The start is reported once for each script object, however often this is called.
  if (_hasBegun) return;
  _hasBegun = true;
  Reports::Get().TopicEvent("topic-8gaavye75", "tutorial_normalblock_start");
}

const Lesson* TutorialScript::GetStepData(int step) const {
  // Null for a negative step or one past the last lesson, so callers have to check.
  return step >= 0 && step < std::ssize(_lessons) ? &_lessons[static_cast<size_t>(step)] : nullptr;
}

int TutorialScript::MinStackHeight(int step) const {
  const Lesson* lesson = GetStepData(step);
  return lesson ? lesson->minStackHeight : 2;
}

bool TutorialScript::IsGuideFinished(int step) const { return step >= std::ssize(_lessons); }

}  // namespace game
