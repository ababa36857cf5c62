#include "modes/minigames/RoundClock.h"

#include "board/loops/GameLoopHelper.h"
#include "buses/MessageQueue.h"
#include "modes/minigames/MiniGameFacts.h"
#include "modes/minigames/MiniGameHub.h"
#include "scene/World.h"
#include "state/AssetTools.h"
#include "state/GameGlobals.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Ads.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

void GoToMainBoard() { engine::World::Load("GameScene3"); }

}  // namespace

void RoundClock::Begin() {
  auto tick = [this](int left) {
    _left = left;
    MessageQueue::PostAlone(MiniGameMessage::MiniGameCountDownTick, left);
  };
  auto finish = [] { MessageQueue::PostAlone(MiniGameMessage::MiniGameCountDownFinish); };
  _timer.emplace(GameGlobals::MiniGameDuration, finish, tick);
}

void RoundClock::EachFrame(double seconds) {
  _secondsHere += seconds;
  if (!_timer) return;
  PlayerProfile::IsMoveLocked ? _timer->Puase() : _timer->Countinues();
}

void RoundClock::Leave() {
  if (!GameLoopHelper::UserCanMove()) return;
  MiniGameHub& hub = MiniGameHub::Instance();
  hub.lever.stack.Clear();
  if (Journey::Get().IsInInsertedLevel()) {
    return Journey::Get().ShowAdWhenLeaving(false, [] {
      Journey::Get().ShowMapNext();
      Journey::Get().InsertedLeft();
      GoToMainBoard();
    });
  }
  hub.ReturnToPage();
  hub.ReportLeaving(GameGlobals::MiniGameDuration - _left);
  Reports& reports = Reports::Get();
  for (CountedRounds counted : {CountedRounds::AnyMode, CountedRounds::MiniGames}) {
    reports.RoundPlayed(counted);
    reports.TimePlayed(counted, static_cast<int>(_secondsHere));
  }
  hub.ShowAd(AdPlace::MiniGameLeft, [scene = FactsOf(CurrentMiniGame()).scene] {
    GoToMainBoard();
    AssetTools::UnloadSceneAsset(scene, false);
  });
}

}  // namespace game
