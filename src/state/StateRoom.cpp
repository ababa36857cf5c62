#include "state/StateRoom.h"

#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/scores/ScoreManager.h"

namespace game {

void StateRoom::Open() {
  LogHelper::Init();
  ManagerLocalData::InitData();
  GameGlobals::LoadInterAdsConfig();
  PlayerProfile::Load();
  PlayerProfile::UpdateActiveDay();
  PlayerProfile::AddSessionCount();
  GameGlobals::Load();
  ScoreManager::Instance().InitDataAndLogEvent();
}

}  // namespace game
