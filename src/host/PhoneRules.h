#pragma once
#include "state/neighbours/RemoteRules.h"

namespace game {

// What the phone's settings decide about the values that `state` keeps.
class PhoneRules : public RemoteRules {
 public:
  bool Switch(std::string_view key) override;
  BestScoreRules BestScores() override;
  RatePromptRules RatePrompt() override;
  InterAdsConfig InterAds() override;
  int HistoryRoundCount() override;
  bool HintSwitch() override;
  bool HintIntroductionSwitch() override;
  std::string TutorialVersion() override;
  bool ShouldShowGuide(int tip) override;
  void GradePlayer() override;
};

}  // namespace game
