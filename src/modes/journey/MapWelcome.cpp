#include "modes/journey/MapWelcome.h"

#include "modes/journey/JourneyRules.h"
#include "state/neighbours/Reports.h"

namespace game {

void MapWelcome::Load() {
  _idleStarts.Load();
  _quietStarts.Load();
}

bool MapWelcome::GameStarts() {
  if (!journeyRules->OpensMap()) return false;
  const std::optional<MapDislike>& dislike = journeyRules->manners.dislike;
  if (!dislike) return true;
  if (_quietStarts > 0) {
    _quietStarts.Add(-1);
    Reports::Get().RuleEvent("journey_coldstart_not_enter_map");
    return false;
  }
  _idleStarts.Add(1);
  if (_idleStarts >= dislike->idleStarts) _quietStarts.Set(dislike->quietStarts);
  return true;
}

void MapWelcome::BeginAnew() {
  _idleStarts.Set(0);
  _quietStarts.Set(0);
}

}  // namespace game
