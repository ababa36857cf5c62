#pragma once
#include <functional>
#include <string>

#include "state/neighbours/Neighbour.h"

namespace game {

// Videos that reward the player, and ads between two rounds.
class RoundAds : public Neighbour<RoundAds> {
 public:
  virtual bool HaveRewardAd() { return false; }
  virtual double RvEcpm() { return 0; }  // what the loaded video would earn

  struct Permission {
    bool isAllowed = false;
    std::string reason;  // why not
  };
  virtual Permission ShouldShowRoundOverAd() { return {}; }
  virtual Permission ShouldShowLevelEndAd() { return {}; }  // on the journey
  virtual bool HaveInterstitialAd() { return false; }
  // The player sees an ad after a round or a level; `over` is called when it has closed or didn't show.
  virtual void PlayRoundOverAd(std::function<void()> over) { over(); }
  virtual void PlayLevelEndAd(std::function<void()> over) { over(); }
};

}  // namespace game
