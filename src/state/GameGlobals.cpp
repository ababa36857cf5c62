#include "state/GameGlobals.h"

#include "state/AssetTools.h"
#include "state/ManagerLocalData.h"
#include "state/ModeOfPlay.h"
#include "state/neighbours/RemoteRules.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

constexpr std::string_view demonstrationKey = "IS_MOVIE_MODE_SHOWED",
                           goldAfterItKey = "IS_SPECIAL_GOLD_SHOWED_AFTER_MOVIE";

}  // namespace

void GameGlobals::MarkMovieModeShown() {
  IsMovieModeShowed = true;
  ManagerLocalData::SetIntData(demonstrationKey, 1);
}
void GameGlobals::MarkGoldShownAfterMovie() {
  IsSpecialGoldShowedAfterMovie = true;
  ManagerLocalData::SetIntData(goldAfterItKey, 1);
}

void GameGlobals::Load() {
  Round = RoundStatus::Load();
  IsMovieModeShowed = ManagerLocalData::GetIntData(demonstrationKey) == 1;
  IsSpecialGoldShowedAfterMovie = ManagerLocalData::GetIntData(goldAfterItKey) == 1;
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
