#include "state/GameGlobals.h"

#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/HostFacts.h"
#include "state/neighbours/RemoteRules.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

constexpr std::string_view demonstrationKey = "IS_MOVIE_MODE_SHOWED",
                           goldAfterItKey = "IS_SPECIAL_GOLD_SHOWED_AFTER_MOVIE", hintsKey = "HINT_SWITCH";

}  // namespace

void GameGlobals::MarkMovieModeShown() {
  IsMovieModeShowed = true;
  ManagerLocalData::SetIntData(demonstrationKey, 1);
}
void GameGlobals::MarkGoldShownAfterMovie() {
  IsSpecialGoldShowedAfterMovie = true;
  ManagerLocalData::SetIntData(goldAfterItKey, 1);
}
void GameGlobals::SwitchHints(bool isOn) {
  HintSwitch = isOn;
  ManagerLocalData::SetInt(hintsKey, isOn ? 1 : 0);
}

void GameGlobals::Load() {
  PlayerProfile::LoadRoundStatus();
  IsMovieModeShowed = ManagerLocalData::GetIntData(demonstrationKey) == 1;
  IsSpecialGoldShowedAfterMovie = ManagerLocalData::GetIntData(goldAfterItKey) == 1;
  HintSwitch = ManagerLocalData::GetIntData(hintsKey, 1) == 1;
  RemoteHintSwitch = RemoteRules::Get().HintSwitch();
  RemoteHintIntroductionSwitch = RemoteRules::Get().HintIntroductionSwitch();
  Reports::Get().Event("App_Open");
  LoadBundleSwitches();
}

void GameGlobals::LoadBundleSwitches() {
  AssetBundleSwitch = RemoteRules::Get().Switch("Application.AssetBundleSwitch");
  AddressableSwitch = RemoteRules::Get().Switch("Application.AddressableSwitch");
  LogHelper::LogFormat("AssetBundleSwitch is: {0}, AddressableSwitch is {1}", AssetBundleSwitch,
                       AddressableSwitch);
}

void GameGlobals::FindPlayDialog() {
  std::string_view name = ModeOfPlay::Current().ScreenName();
  if (name == "GamePlayDialog") _entranceRoot = engine::Object::Find("GamePlayDialog/topUI");
  if (engine::Object* screen = engine::Object::Find(name)) {
    _playObject = _effectObject = screen;
  } else if (engine::Object* screen3D = engine::Object::Find("GamePlay3DDialog")) {
    _playObject = screen3D;
  }
}

bool GameGlobals::IsCnIdentifier() {
  return HostFacts::Get().AppIdentifier().find(".cn") != std::string::npos;
}

}  // namespace game
