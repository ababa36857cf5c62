#pragma once
#include <string>
#include <string_view>

#include "state/neighbours/Neighbour.h"

namespace game {

// Under which names the networks know this game.
struct AdEventsConfig {
  std::string appInstanceId;  // may be empty at the start
  std::string verveAppName = "Tavrinplay_A";
  std::string mintegralAppId;
  std::string amazonAdUnitId, amazonSlotId;  // the one stands for the other there
  bool isTest = false;
};

// The reports of all ads to those who sold them.
class AdEvents : public Neighbour<AdEvents> {
 public:
  virtual void Init(const AdEventsConfig& /*config*/) {}
  virtual bool IsReady() { return true; }
  virtual void SetAppInstanceId(std::string_view /*id*/) {}
};

}  // namespace game
