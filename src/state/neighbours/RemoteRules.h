#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "state/neighbours/Neighbour.h"
#include "state/records/InterAdsConfig.h"

namespace game {

// When to ask for a rating: after `times` rounds, laughs or new bests, counted under the name `unit`.
struct RatePromptRule {
  std::string unit;
  int times = 0;
  std::optional<int> days;  // since the player came, or was last asked
  bool isOnce = false;      // one more time only
};
struct RatePromptRules {
  int mostPrompts = 0;
  RatePromptRule first, next;
  std::vector<int> roundsWithoutAds;  // before each prompt
};

// What the remote configuration decides about the values kept here.
class RemoteRules : public Neighbour<RemoteRules> {
 public:
  virtual bool Switch(std::string_view /*key*/) { return false; }
  virtual RatePromptRules RatePrompt() { return {}; }
  virtual InterAdsConfig InterAds() { return {}; }
  virtual bool HintSwitch() { return true; }
  virtual bool HintIntroductionSwitch() { return false; }
};

}  // namespace game
