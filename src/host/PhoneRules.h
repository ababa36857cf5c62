#pragma once
#include "state/neighbours/RemoteRules.h"

namespace game {

// What the phone's settings decide about the values that `state` keeps.
class PhoneRules : public RemoteRules {
 public:
  bool Switch(std::string_view key) override;
  RatePromptRules RatePrompt() override;
  InterAdsConfig InterAds() override;
  bool HintSwitch() override;
  bool HintIntroductionSwitch() override;
};

}  // namespace game
