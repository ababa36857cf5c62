#include "modes/journey/JourneyReports.h"

#include "modes/journey/JourneyProgress.h"
#include "state/neighbours/Reports.h"

namespace game {

void JourneyReports::Tell(std::string_view event, engine::Json values, int level, std::string_view entrance) {
  values.Set("EventID", JourneyProgress::Instance().CurJourneyId());
  if (level != -1) values.Set("EventLevelID", level);
  if (!entrance.empty()) values.Set("Entrance", entrance);
  Reports::Get().Event(event, values);
}

}  // namespace game
