#include "strategy/StrategyRoom.h"

#include "strategy/MainGameStrategy.h"
#include "strategy/record/RecordKeeper.h"
#include "strategy/record/RecordPlayer.h"

namespace game {

void StrategyRoom::Open() {
  MainGameStrategy::Instance();
  RecordPlayer::Instance();
  RecordKeeper::Instance();
}

}  // namespace game
