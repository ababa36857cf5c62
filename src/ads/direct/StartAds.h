#pragma once
#include <functional>

#include "ads/direct/DirectAd.h"
#include "base/Task.h"
#include "state/records/InterAdsConfig.h"

namespace game {

// An ad when the game opens or the player comes back. He waits for it a few seconds at most; one that comes a
// little later may still appear while he plays.
class StartAds {
 public:
  explicit StartAds(DirectAd& ad) : _ad(ad) {}
  engine::Task<> ShowColdStart();  // ends when the player may go on
  void ShowWarmStart();

 private:
  // One of the last two ends it.
  struct Attempt {
    std::function<void()> displayed, waitedInVain, closed;
  };
  static bool TakeTurn(InterAdEntrance entrance, AdPlace place);
  void Try(AdPlace place, int seconds, Attempt attempt);
  void TryInGame(AdPlace place, int seconds, const std::function<void()>& over);
  void ShowSoon();
  void Listen();
  void End(std::function<void()> Attempt::*how);

  DirectAd& _ad;
  AdPlace _place = AdPlace::ColdStart;
  Attempt _attempt;
  bool _isTrying = false, _mayGoOn = false;
  int _wait = 0, _retry = 0, _show = 0;
  engine::Tasks _tasks;
};

}  // namespace game
