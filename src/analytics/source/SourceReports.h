#pragma once
#include <string_view>

#include "host/PhoneReports.h"

namespace game {

// What leaves the game for those who bring players and show them ads: the tracking services, the steps that
// somebody is paid for, and the guard against clicks that no person made.
class SourceReports : public PhoneReports {
 public:
  void TriggerEvent(std::string_view name) override;
  void AttributionEvent(std::string_view name) override;
  void TriggerFirst(std::string_view name, double value, double threshold) override;
  void TriggerRevenue(std::string_view name, double revenue, const engine::Json& ad) override;
  void TriggerRevenueOfVersion(std::string_view name, double revenue, const engine::Json& ad) override;
  void TriggersChanged() override;

  void Begin() override;
  void StartTrackers() override;
  void LimitDataUse(bool isLimited) override;
  void FlurryEvent(std::string_view name) override;
  void BoardOpened() override;
  void LastSessionEnded() override;

  void AdWent(AdStep step, AdKind kind, const AdFacts& ad, int64_t millis, std::string_view error) override;
  void AdPaid(AdKind kind, double revenue, const AdFacts* ad) override;
};

}  // namespace game
