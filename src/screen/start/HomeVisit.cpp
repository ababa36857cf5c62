#include "screen/start/HomeVisit.h"

#include "app/Messenger.h"
#include "board/modes/GameMode.h"
#include "host/beans/Menus.h"
#include "host/topics/VantorConfig.h"
#include "scene/World.h"
#include "services/dialogs/DialogController.h"
#include "state/PlayerProfile.h"

namespace game {

void HomeVisit::Open(Reason reason) {
  if (GameMode::Current().HasHomePage()) {
    ComesBack = false;
    DialogController::Open("HomePage");
    Messenger::Broadcast(openType, static_cast<int>(reason));
  } else {
    ComesBack = true;
    engine::World::Load("GameScene3");
  }
}

bool HomeVisit::IsNew() {
  auto& config = *VantorConfig::Instance().TrafficControlConfig();
  return PlayerProfile::IsAlreadyShowHomeMainPageRedPoint() == 0 &&
         (config.IsShowHomeMainPage() || config.menu_show_switch);
}

void HomeVisit::MarkSeen() {
  if (PlayerProfile::IsAlreadyShowHomeMainPageRedPoint() == 0)
    PlayerProfile::IsAlreadyShowHomeMainPageRedPoint(1);
}

}  // namespace game
