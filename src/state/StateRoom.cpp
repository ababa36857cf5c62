#include "state/StateRoom.h"

#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"
#include "state/player/AdPlan.h"
#include "state/scores/ScoreManager.h"

namespace game {

void StateRoom::Open() {
  LogHelper::Init();
  ManagerLocalData::InitData();
  AdPlan::Load();
  PlayerProfile::Load();
  PlayerProfile::UpdateActiveDay();
  PlayerProfile::AddSessionCount();
  GameGlobals::Load();
  ScoreManager::Instance().InitDataAndLogEvent();
}

}  // namespace game
