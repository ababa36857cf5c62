#include "analytics/source/SourceReports.h"

#include <fmt/format.h>

#include "analytics/source/AdDataListener.h"
#include "analytics/source/ClickGuard.h"
#include "analytics/source/KilledAfterAd.h"
#include "analytics/source/Postbacks.h"
#include "analytics/source/Trackers.h"
#include "analytics/source/TrackingServices.h"
#include "host/PlatformBridge.h"
#include "state/records/AdFacts.h"

namespace game {

using engine::Json;

void SourceReports::TriggerEvent(std::string_view name) { Postbacks::Instance().Tell(name); }
void SourceReports::AttributionEvent(std::string_view name) { Postbacks::Instance().TellAppsFlyer(name); }
void SourceReports::TriggerFirst(std::string_view name, double value, double threshold) {
  Postbacks::Instance().TellFirst(name, value, threshold);
}
void SourceReports::TriggerRevenue(std::string_view name, double revenue, const Json& ad) {
  Postbacks::Instance().TellRevenue(name, revenue, ad);
}
void SourceReports::TriggerRevenueOfVersion(std::string_view name, double revenue, const Json& ad) {
  Postbacks::Instance().TellRevenueOfVersion(fmt::format("{}_{}", name, PlatformBridge::GetAppVersionCode()),
                                             revenue, ad);
}
void SourceReports::TriggersChanged() { Postbacks::Instance().ChooseRules(); }

void SourceReports::Begin() { AdDataListener::Instance(); }
void SourceReports::StartTrackers() { Trackers::Instance().Start(); }
void SourceReports::LimitDataUse(bool isLimited) { Facebook::LimitDataUse(isLimited); }
void SourceReports::FlurryEvent(std::string_view name) { Trackers::Instance().TellFlurry(name); }
void SourceReports::BoardOpened() { ClickGuard::Instance().AskService(); }
void SourceReports::LastSessionEnded() { KilledAfterAd::Report(); }

void SourceReports::AdWent(AdStep step, AdKind, const AdFacts&, int64_t, std::string_view) {
  if (step == AdStep::ad_click) ClickGuard::Instance().AdClicked();
}
void SourceReports::AdPaid(AdKind kind, double, const AdFacts*) {
  if (kind == AdKind::interstitial) KilledAfterAd::AdPaid();
}

}  // namespace game
