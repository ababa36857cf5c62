#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "state/neighbours/Neighbour.h"
#include "state/records/InterAdsConfig.h"

namespace game {

// Whether the game makes something of the player's daily, weekly ... bests.
struct BestScoreRules {
  bool isOn = false;
  double maxGapToTarget = 0;  // how far above the last round's score a goal may lie, as a share of the goal
  std::string bannerPlace;    // "coldstart_1st_round", "daily_1st_round" or "all"
};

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
  virtual BestScoreRules BestScores() { return {}; }
  virtual RatePromptRules RatePrompt() { return {}; }
  virtual InterAdsConfig InterAds() { return {}; }
  virtual int HistoryRoundCount() { return 10; }  // how many rounds make a player's average
  virtual bool HintSwitch() { return true; }
  virtual bool HintIntroductionSwitch() { return false; }
  virtual std::string TutorialVersion() { return ""; }
  virtual bool ShouldShowGuide(int /*tip*/) { return true; }
  virtual void GradePlayer() {}  // works out how well the player plays, from the profile
};

}  // namespace game
