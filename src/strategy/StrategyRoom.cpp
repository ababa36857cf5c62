#include "strategy/StrategyRoom.h"

#include "strategy/GameStrategyManager.h"
#include "strategy/record/PlayManager.h"
#include "strategy/record/RecordManager.h"

namespace game {

void StrategyRoom::Open() {
  GameStrategyManager::Instance();
  PlayManager::Instance();
  RecordManager::Instance().InitRecordConfigData();
}

}  // namespace game
