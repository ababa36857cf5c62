#include "modes/ModesRoom.h"

#include "modes/collection/CollectionRegistry.h"
#include "modes/daily/DailyLevel.h"
#include "modes/daily/DailyProgress.h"
#include "modes/journey/JourneyLevel.h"
#include "modes/journey/JourneyModel.h"
#include "scene/Kinds.h"

namespace game {

void ModesRoom::Open() {
  CollectionRegistry::Instance();
  DailyProgress::Instance();
  Journey::Register(&JourneyModel::Instance());
  engine::ComponentKind::Add<DailyLevel, JourneyLevel, SlidleLevel>();
}

}  // namespace game
