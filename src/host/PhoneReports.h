#pragma once
#include "state/neighbours/Reports.h"

namespace game {

// What the phone itself does with reports: it hands events on, and keeps the remote configuration informed.
// Records for our own servers can be read in its log.
class PhoneReports : public Reports {
 public:
  void Event(std::string_view name, const engine::Json& values) override;
  void HomeEvent(std::string_view name, const engine::Json& values) override;
  void AdEvent(std::string_view name, const engine::Json& values) override;
  void FirstGameEvent(std::string_view name, const engine::Json& values) override;
  void DeveloperEvent(std::string_view name, const engine::Json& values) override;
  void EventWithMiniGameState(std::string_view name, const engine::Json& values) override;
  void JourneyEvent(std::string_view name, const engine::Json& values, int level, std::string_view entrance,
                    int journey) override;
  void HostEvent(std::string_view name, const engine::Json& values) override;
  void RuleEvent(std::string_view name, std::string_view value) override;
  void TopicEvent(std::string_view topic, std::string_view name, std::string_view value) override;

  void Record(std::string_view name, const engine::Json& values) override;
  void AdRecord(std::string_view json, std::string_view adChance) override;
  void BannerReturnRecord(std::string_view json, std::string_view adChance) override;
};

}  // namespace game
