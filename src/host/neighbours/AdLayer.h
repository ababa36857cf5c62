#pragma once
#include <functional>
#include <string_view>

#include "base/Task.h"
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
  virtual void ShowBanner() {}
  virtual void HideBanner(std::string_view /*entrance*/) {}

  virtual void InitAdMob(std::function<void()> /*isReady*/) {}
  virtual void LoadAdMobInterstitial() {}
  virtual engine::Task<> ShowColdStartAd() { co_return; }  // ends when the player has the screen again
  virtual void OnSplashFinish() {}
  virtual void OnMainSceneOnRestart() {}
  // The player has come back to the game, and not from an ad.
  virtual void ShowWarmStartLoading() {}
};

}  // namespace game
