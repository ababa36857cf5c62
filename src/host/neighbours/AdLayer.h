#pragma once
#include "state/neighbours/Neighbour.h"

namespace game {

// The ads of the game. Without them there is simply never one ready.
class AdLayer : public Neighbour<AdLayer> {
 public:
  virtual int InterstitialAdAvailableCount() { return 0; }
  virtual int FiveSecInterstitialCount() { return 0; }
  virtual int RewardVideoAvailableCount() { return 0; }
  virtual void LoadInterstitial() {}
  virtual void LoadRewardVideo() {}
  virtual void ShowInterstitialAd(bool /*restart*/) {}
  virtual void Show5SInterstitialAd(bool /*restart*/) {}
  virtual void ShowRewardVideo() {}
  virtual void OnSplashFinish() {}
  virtual void OnMainSceneOnRestart() {}
  // The player has come back to the game, and not from an ad.
  virtual void ShowWarmStartLoading() {}
};

}  // namespace game
