#include "state/StateRoom.h"

#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/player/AdPlan.h"
#include "state/scores/RoundScore.h"
#include "state/store/OldStore.h"

namespace game {

void StateRoom::Open() {
  LogHelper::Init();
  OldStore::Import();
  AdPlan::Load();
  PlayerProfile::Load();
  PlayerProfile::UpdateActiveDay();
  PlayerProfile::AddSessionCount();
  GameGlobals::Load();
  RoundScore::Instance().EndOldPeriods();
}

}  // namespace game
