#include "modes/ModesRoom.h"

#include "modes/daily/DailyLevel.h"
#include "modes/journey/JourneyLevel.h"
#include "scene/Kinds.h"

namespace game {

void ModesRoom::Open() { engine::ComponentKind::Add<DailyLevel, JourneyLevel>(); }

}  // namespace game
