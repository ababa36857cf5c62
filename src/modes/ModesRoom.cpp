#include "modes/ModesRoom.h"

#include "modes/collection/CollectionRegistry.h"
#include "modes/daily/DailyLevel.h"
#include "modes/daily/DailyProgress.h"
#include "modes/journey/JourneyLevel.h"
#include "modes/journey/JourneyProgress.h"
#include "modes/minigames/MiniGameHub.h"
#include "modes/minigames/RoundClock.h"
#include "scene/Kinds.h"

namespace game {

void ModesRoom::Open() {
  CollectionRegistry::Instance();
  DailyProgress::Instance();
  Journey::Register(&JourneyProgress::Instance());
  MiniGames::Register(&MiniGameHub::Instance());
  engine::ComponentKind::Add<DailyLevel, JourneyLevel, RoundClock, SlidleLevel>();
}

}  // namespace game
