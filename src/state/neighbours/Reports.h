#pragma once
#include <string>
#include <string_view>

#include "base/Json.h"
#include "state/neighbours/Neighbour.h"

namespace game {

// Where events of the player's life are reported to.
class Reports : public Neighbour<Reports> {
 public:
  // An event with its values, as an object; null when it has none.
  virtual void Event(std::string_view /*name*/, const engine::Json& /*values*/ = {}) {}
  // For the remote configuration, which compares groups of players by it; "" when it has no value.
  virtual void RuleEvent(std::string_view /*name*/, std::string_view /*value*/ = "") {}
  virtual void TopicEvent(std::string_view /*topic*/, std::string_view /*name*/) {}
  // A step that tells whether whoever brought the player here is paid for it.
  virtual void TriggerEvent(std::string_view /*name*/) {}

  virtual std::string DeviceId() { return ""; }  // by which they know this phone

  virtual void DayBegan() {}  // the player's first round today
  // Ads have earned this much since the last report; answers what is still to be reported.
  virtual float AdRevenue(float unreported) { return unreported; }
  virtual void AdRevenueToday(float /*sum*/) {}
};

}  // namespace game
