#include "screen/start/HomeVisit.h"

#include "board/modes/GameMode.h"
#include "buses/Announce.h"
#include "scene/World.h"
#include "screen/start/HomeRules.h"
#include "services/dialogs/DialogController.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

constexpr Stored<int> isSeen{"IsAlreadyShowHomeMainPageRedPoint"};

}  // namespace

void HomeVisit::Open(Reason reason) {
  if (GameMode::Current().HasHomePage()) {
    ComesBack = false;
    DialogController::Open("HomePage");
    Announce(HomeOpened{reason});
  } else {
    ComesBack = true;
    engine::World::Load("GameScene3");
  }
}

bool HomeVisit::IsNew() { return isSeen.Get() == 0 && (homeRules->OpensHome() || homeRules->hasButton); }

void HomeVisit::MarkSeen() {
  if (isSeen.Get() == 0) isSeen.Set(1);
}

}  // namespace game
