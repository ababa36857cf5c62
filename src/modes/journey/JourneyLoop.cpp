#include "modes/journey/JourneyLoop.h"

#include "board/model/CurrentBoard.h"
#include "board/round/RoundEnd.h"
#include "buses/Announce.h"
#include "modes/Announcements.h"
#include "modes/journey/JourneyRequests.h"

using engine::Task;

namespace game {

void JourneyLoop::Created() {
  LevelLoop::Created();
  On<EnterJourneyLevel>(Owner(),
                        [this](const EnterJourneyLevel& next) { EnterLevel(next.level, next.isReplay); });
}

Task<> JourneyLoop::GameStart(bool) {
  co_await ScreenReady();
  Enter(GamesStatus::InitEnd);
  EnterLevel(NextLevel(), false);
}

// A level that can't be read costs itself: the player is back on the map.
void JourneyLoop::EnterLevel(int level, bool isReplay) {
  _level = level;
  Begin(isReplay);
}

void JourneyLoop::Prepare(bool isReplay) {
  bool isThere = BeginLevel(_level, isReplay);
  JourneyRound::Instance().isGoalShown = !isThere;  // else a mini game from the map would wait for it
  if (isThere) return;
  JourneyProgress::Instance().OpenMap("from_event_level");
  StopRoutines();
}

Task<> JourneyLoop::LayFirstRows(bool) {
  co_await Splash();
  for (int row = Level().PictureRows(); row > 0; --row) co_await RaiseOwnRow();
  if (Level().PictureRows() == 0)
    for (int row = 0; row < RowsWithoutPicture(); ++row) co_await AddRow();
  Level().KeepIceInMind();
  Level().BoardRests();
}

void JourneyLoop::Begun() { JourneyRound::Instance().isGoalShown = true; }

Task<> JourneyLoop::Won() {
  JourneyRound::ShowAd(JourneyAdMoment::LevelEnd, true, [] { Tell(ShowJourneyWin{}); });
  co_return;
}

Task<> JourneyLoop::Lost() {
  LevelLost();
  co_return;
}

void JourneyLoop::GameOverEnd() {
  RoundEnd::JourneyGameOver(JourneyRound::TakeAdTurn(JourneyAdMoment::LevelEnd, false));
  LevelLoop::GameOverEnd();
}

// --- few moves ---

Task<> SlidleLoop::MoveEndAction() {
  InsertedRound::Instance().SpendMove();
  Level().CountSlide();
  co_await Settle();
  if (!IsDecided()) Level().MeasureStack();
  if (IsDecided()) co_return co_await Win();
  if (InsertedRound::Instance().MovesLeft() > 0 && rules::CanAnyBlockSlide(CurrentBoard::GetBoard()))
    co_return Idle();
  co_await OfferSecondChance();
  co_await Lost();
  GameOverEnd();
}

}  // namespace game
