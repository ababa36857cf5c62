#include "analytics/AnalyticsRoom.h"

#include "analytics/GameReports.h"
#include "analytics/source/InstallAd.h"

namespace game {

void AnalyticsRoom::Open() {
  Reports::Register(&GameReports::Instance());
  InstallSource::Register(&InstallAd::Instance());
}

}  // namespace game
