#include "state/GameGlobals.h"

#include "state/AssetTools.h"
#include "state/ModeOfPlay.h"
#include "state/neighbours/RemoteRules.h"
#include "state/neighbours/Reports.h"

namespace game {

void GameGlobals::Load() {
  Round = RoundStatus::Load();
  RemoteHintSwitch = RemoteRules::Get().HintSwitch();
  RemoteHintIntroductionSwitch = RemoteRules::Get().HintIntroductionSwitch();
  Reports::Get().Event("App_Open");
  AssetTools::Load();
}

void GameGlobals::FindPlayDialog() {
  std::string_view name = ModeOfPlay::Current().ScreenName();
  if (engine::Object* screen = engine::Object::Find(name)) {
    _playObject = _effectObject = screen;
  }
}

}  // namespace game
