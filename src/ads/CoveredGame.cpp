#include "ads/CoveredGame.h"

#include <utility>

#include "adevents/AdEvents.h"
#include "base/Clock.h"
#include "host/ApplicationLifeCycleManager.h"
#include "services/audio/ManagerAudio.h"

namespace game {

namespace {

ApplicationLifeCycleManager& LifeCycle() { return ApplicationLifeCycleManager::Instance(); }

}  // namespace

void CoveredGame::Cover() {
  ManagerAudio::PauseBgm();
  LifeCycle().OnAdShow();
  _isCovered = true;
  _returned.reset();
}

void CoveredGame::Uncover(bool wasSeen) {
  if (!std::exchange(_isCovered, false)) return;
  ManagerAudio::ResumeBgm();
  if (!wasSeen) return LifeCycle().OnAdFail();
  // Some networks tell late, or never, that their ad has closed. By then the way back from it is long over,
  // and the player's next return is one of his own.
  IsBackForLong() ? LifeCycle().OnAdClosedEarlier() : LifeCycle().OnAdClose();
}

bool CoveredGame::IsBackForLong() const {
  constexpr double returnSeconds = 0.2;
  return _returned && engine::Clock::Game() > *_returned + returnSeconds;
}

// The game is one page of the app, an ad is another.
void CoveredGame::Paused() { adevents::AdEvents::Instance().ActivityStopped(); }
void CoveredGame::Resumed() {
  _returned = engine::Clock::Game();
  adevents::AdEvents::Instance().ActivityStarted();
}

}  // namespace game
