#pragma once
#include "state/neighbours/Reports.h"

namespace game {

// What the phone itself hears: all events stand in its log, and it keeps the remote configuration informed.
class PhoneReports : public Reports {
 public:
  void Event(std::string_view name, const engine::Json& values) override;
  void AdEvent(std::string_view name, const engine::Json& values) override;
  void RuleEvent(std::string_view name, std::string_view value) override;
  void TopicEvent(std::string_view topic, std::string_view name, std::string_view value) override;
  void AdRecord(std::string_view json, std::string_view adChance) override;
  void BannerReturnRecord(std::string_view json, std::string_view adChance) override;
};

}  // namespace game
