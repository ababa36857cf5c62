/*
 * Decides which slides count while the game teaches, and leads from the last lesson to the real
 * game. Takes passes a slide to the guide's script or to the demonstration, and an expected one
 * moves the lesson on. BoardRests then finishes the step, and once that has ended the guide,
 * BeginRealGame follows.
 */
#include "board/round/GuidedRound.h"

#include <span>

#include "base/Clock.h"
#include "board/loops/BaseGameLoop.h"
#include "board/model/CurrentBoard.h"
#include "board/model/Demonstration.h"
#include "board/neighbours/Tutorial.h"
#include "board/round/GuidePlan.h"
#include "board/round/IdleStep.h"
#include "board/round/SavedRound.h"
#include "board/rows/DemonstrationRows.h"
#include "buses/CommandQueue.h"
#include "buses/MessageQueue.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/Reports.h"
#include "state/player/Milestones.h"

namespace game {

namespace {

bool Leads(const Move& move, int from, int to) {
  // Only the columns are compared, so the target cell may lie in another row.
  return move.cell == from && move.dx == CurrentBoard::ColumnOf(to) - CurrentBoard::ColumnOf(from);
}

bool TakesInGuide(const Move& move) {
  std::span<const int> slide = Tutorial::Get().SlideOfStep(PlayerProfile::GuideStep());
  if (slide.empty()) return true;
  // Two cells ask for exactly that slide; a single number takes any slide that really moves the
  // block.
  bool fits = slide.size() == 2 ? Leads(move, slide[0], slide[1]) : move.dx != 0;
  if (!fits) return false;
  // Reached only by a fitting slide, so a wrong one leaves the step as it was.
  PlayerProfile::AdvanceGuideStep();
  MessageQueue::PostAlone(GameMessage::GuideDestroy);
  return true;
}

// The demonstration waits for the one slide that lets the bronze block cut.
bool TakesInDemonstration(Demonstration& demonstration, const Move& move) {
  std::optional<Move> shown = DemonstrationRows::Slide();
  if (shown && move != *shown) return false;
  demonstration.End();
  // Where no slide was asked for, the demonstration just ends and the player's slide counts as
  // usual.
  if (!shown) return true;
  GameGlobals::Round.isDemonstrationOver = true;
  MessageQueue::PostAlone(GameMessage::GuideDestroy);
  return true;
}

}  // namespace

std::optional<Move> GuidedRound::AskedSlide() {
  if (!PlayerProfile::IsInGuide()) return DemonstrationRows::Slide();
  std::span<const int> slide = Tutorial::Get().SlideOfStep(PlayerProfile::GuideStep());
  if (slide.size() != 2) return {};
  return Move{CurrentBoard::ColumnOf(slide[1]) - CurrentBoard::ColumnOf(slide[0]), 0, slide[0]};
}

int GuidedRound::Helped(const Move& move, float cells) {
  constexpr float enough = 0.6f;
  std::optional<Move> asked = AskedSlide();
  if (!asked || asked->cell != move.cell) return move.dx;
  float share = cells / static_cast<float>(asked->dx);
  // For an asked slide of 3, a push of 2 cells is a share of 0.67 and counts as 3, while 1.5 is
  // too little. A push the other way gives a negative share and one beyond the goal more than 1,
  // so both keep their own length.
  return share >= enough && share <= 1 ? asked->dx : move.dx;
}

bool GuidedRound::Takes(const Move& move) {
  if (PlayerProfile::IsInGuide()) return TakesInGuide(move);
  Demonstration& demonstration = Demonstration::Current();
  return !demonstration.isRunning || TakesInDemonstration(demonstration, move);
}

void GuidedRound::BoardRests() {
  if (!PlayerProfile::IsInGuide()) return;
  PlayerProfile::FinishGuideStep();
  // Asked again, because finishing the step may have ended the guide.
  if (!PlayerProfile::IsInGuide()) BeginRealGame();
}

void GuidedRound::LastWordsAreRead() {
  PlayerProfile::FinishGuideStep();
  IdleStep::SaveData();
}

bool GuidedRound::LeadsToJourney() { return guidePlan->LeadsToJourney(); }

bool GuidedRound::LeavesBoardEmpty() {
  constexpr int lastStep = 3;
  return PlayerProfile::IsInGuide() && PlayerProfile::GuideStep() == lastStep && LeadsToJourney();
}

void GuidedRound::BeginRealGame() {
  BaseGameLoop* loop = BaseGameLoop::Current();
  if (LeadsToJourney() && loop) loop->Run(GoOnToJourney());
  MessageQueue::PostAlone(GameMessage::GuideDestroy);
  // Noted once in the player's life and stored at once; a later guide doesn't write it again.
  if (!Milestones::OfLife()->guide_end) {
    Milestones::OfLife()->guide_end = true;
    Milestones::OfLife().StoreAlways();
  }
  Reports::Get().CountEvent("enter_game");
}

engine::Task<> GuidedRound::GoOnToJourney() {
  co_await engine::Seconds(1);
  // If no journey opens, the main game is started anew. Otherwise the guide's saved round is
  // cleared, so that it isn't continued later.
  if (!Journey::Get().OpenFirst()) co_return CommandQueue::Send<GameCommand>(GameCommand::GameRestartStart);
  PlayerProfile::ResetCurBestScore();
  SavedRound::Clear();
}

}  // namespace game
