#include "modes/ModesRoom.h"

#include "modes/collection/CollectionRegistry.h"
#include "modes/daily/DailyLevel.h"
#include "modes/daily/DailyProgress.h"
#include "modes/journey/JourneyLevel.h"
#include "scene/Kinds.h"

namespace game {

void ModesRoom::Open() {
  CollectionRegistry::Instance();
  DailyProgress::Instance();
  engine::ComponentKind::Add<DailyLevel, JourneyLevel>();
}

}  // namespace game
