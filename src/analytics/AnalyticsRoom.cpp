#include "analytics/AnalyticsRoom.h"

#include "analytics/ServerReports.h"
#include "analytics/source/InstallAd.h"

namespace game {

void AnalyticsRoom::Open() {
  Reports::Register(&ServerReports::Instance());
  InstallSource::Register(&InstallAd::Instance());
}

}  // namespace game
