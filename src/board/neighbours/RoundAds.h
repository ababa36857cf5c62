#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "state/neighbours/Neighbour.h"
#include "state/records/InterAdsConfig.h"

namespace game {

// What a video is watched for. The numbers stand in the reports.
enum class RewardVideoPlayType {
  second_chance = 1,
  B421,
  B43221,
  B43221And1Hang,
  goldblock_first,
  goldblock_second,
  dc_play_expired_level,
  time_limited,
  time_limited_goldblock,
  journey_skip,
};

// Videos that reward the player, and ads between two rounds.
class RoundAds : public Neighbour<RoundAds> {
 public:
  virtual bool HaveRewardAd() { return false; }
  virtual double RvEcpm() { return 0; }  // what the loaded video would earn
  // One of the two is called, once, when the video is over.
  virtual void PlayRewardAd(RewardVideoPlayType /*what*/, std::function<void()> /*rewarded*/,
                            std::function<void()> failed) {
    failed();
  }

  struct Permission {
    bool isAllowed = false;
    std::string reason;  // why not
  };
  virtual Permission ShouldShowAd(InterAdEntrance /*entrance*/) { return {}; }
  virtual Permission ShouldShowRoundOverAd() { return {}; }
  virtual Permission ShouldShowLevelEndAd() { return {}; }  // on the journey
  virtual bool HaveInterstitialAd() { return false; }
  // While the game goes on behind it. The place is the reports' name for it ("round_start").
  virtual void PlayInterstitialAd(std::string_view /*place*/) {}
  // The player sees an ad after a round or a level; `over` is called when it has closed or didn't show.
  virtual void PlayRoundOverAd(std::function<void()> over) { over(); }
  virtual void PlayLevelEndAd(std::function<void()> over) { over(); }
};

}  // namespace game
