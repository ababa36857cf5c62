#include "state/GameGlobals.h"

#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/HostFacts.h"
#include "state/neighbours/RemoteRules.h"
#include "state/neighbours/Reports.h"

namespace game {

void GameGlobals::Load() {
  AfData.Load();
  TopRevData = ManagerLocalData::GetTableData<TopRev>(ManagerLocalData::TOP_REV).value_or(TopRev{});
  CurGameStatus =
      ManagerLocalData::GetTableData<GameStatus>(ManagerLocalData::GAME_STATUS).value_or(GameStatus{});
  IsMovieModeShowed = ManagerLocalData::GetIntData(ManagerLocalData::IS_MOVIE_MODE_SHOWED) == 1;
  IsSpecialGoldShowedAfterMovie =
      ManagerLocalData::GetIntData(ManagerLocalData::IS_SPECIAL_GOLD_SHOWED_AFTER_MOVIE) == 1;
  HintSwitch = ManagerLocalData::GetIntData(ManagerLocalData::HINT_SWITCH, 1) == 1;
  RemoteHintSwitch = RemoteRules::Get().HintSwitch();
  RemoteHintIntroductionSwitch = RemoteRules::Get().HintIntroductionSwitch();
  CurInterAdEntrance = InterAdEntrance::RoundOver;
  Reports::Get().Event("App_Open");
  LoadBundleSwitches();
}

void GameGlobals::LoadBundleSwitches() {
  AssetBundleSwitch = RemoteRules::Get().Switch("Application.AssetBundleSwitch");
  AddressableSwitch = RemoteRules::Get().Switch("Application.AddressableSwitch");
  LogHelper::LogFormat("AssetBundleSwitch is: {0}, AddressableSwitch is {1}", AssetBundleSwitch,
                       AddressableSwitch);
}

void GameGlobals::LoadInterAdsConfig() {
  InterAdsConfig =
      HostFacts::Get().LooksLikeFakeClicks() ? MakeDefaultInterAdsConfig() : RemoteRules::Get().InterAds();
  InterAdsEntranceCounts =
      ManagerLocalData::GetTableData<InterAdsEntranceCount>(ManagerLocalData::INTER_ADS_ENTRANCE_COUNT)
          .value_or(InterAdsEntranceCount{});
}

game::InterAdsConfig GameGlobals::MakeDefaultInterAdsConfig() {
  game::InterAdsConfig config;
  config.start_time_num = 1;
  config.start_time_unit = "day";
  config.roundover = {.startday = 1, .startrate = 1, .toprate = 1};
  return config;
}

void GameGlobals::FindPlayDialog() {
  auto screenName = [] {
    switch (CurScene) {
      case SceneName::WcScene:
        return "WCGamePlayDialog";
      case SceneName::LaserScene:
        return "LaserGamePlayDialog";
      case SceneName::FirefightingScene:
        return "FirefightingGamePlayDialog";
      case SceneName::SaveCarScene:
        return "SaveCarPlayDialog";
      default:
        return "GamePlayDialog";
    }
  };
  std::string_view name = screenName();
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
