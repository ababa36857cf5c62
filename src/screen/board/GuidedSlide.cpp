#include "screen/board/GuidedSlide.h"

#include <vector>

#include "board/BoardModel.h"
#include "buses/MessageQueue.h"
#include "screen/guide/scripts/TutorialScriptFactory.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"

namespace game {

namespace {

bool Leads(const Move& move, int from, int to) {
  return move.cell == from && move.dx == BoardModel::ColumnOf(to) - BoardModel::ColumnOf(from);
}

bool TakesInGuide(const Move& move) {
  const Lesson* lesson = TutorialScriptFactory::GetScript().GetStepData(PlayerProfile::GuideStep());
  if (!lesson || lesson->slide.empty()) return true;
  const std::vector<int>& slide = lesson->slide;
  bool fits = slide.size() == 2 ? Leads(move, slide[0], slide[1]) : move.dx != 0;
  if (!fits) return false;
  PlayerProfile::AdvanceGuideStep();
  MessageQueue::PostAlone(GameMessage::GuideDestroy);
  return true;
}

// The demonstration waits for the one slide that lets the bronze block cut.
bool TakesInMovie(const Move& move) {
  std::optional<Move> shown = BoardModel::MovieSlide();
  if (shown && move != *shown) return false;
  GameGlobals::IsMovieModeRunning = false;
  if (!shown) return true;
  GameGlobals::CurGameStatus.IsFinishedMovieModeOnThisRound = true;
  MessageQueue::PostAlone(GameMessage::GuideDestroy);
  return true;
}

}  // namespace

bool GuidedSlide::Takes(const Move& move) {
  if (PlayerProfile::IsInGuide()) return TakesInGuide(move);
  return !GameGlobals::IsMovieModeRunning || TakesInMovie(move);
}

}  // namespace game
