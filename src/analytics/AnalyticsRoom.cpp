#include "analytics/AnalyticsRoom.h"

#include "analytics/ServerReports.h"

namespace game {

void AnalyticsRoom::Open() { Reports::Register(&ServerReports::Instance()); }

}  // namespace game
