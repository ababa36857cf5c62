#pragma once
#include <cstdint>
#include <string_view>

#include "app/SingletonComponent.h"
#include "base/Task.h"

namespace game {

// The player leaves the game and comes back. Leaving stores when and from where; coming back begins a new day
// or session where one is due and may show an ad, unless the way back led from an ad anyway.
class ApplicationLifeCycleManager : public SingletonComponent<ApplicationLifeCycleManager> {
 public:
  bool IsAfterLoading = false;  // the first home screen has been shown

  void LetReturnsBringAds();  // from now on

  static int Sessions();       // so far: a return after a while begins the next one
  static int64_t LastPause();  // when the player last left the game, on his own clock; 0: never

  void OnBannerClick();
  void OnAdShow();
  void OnAdClose();
  void OnAdClosedEarlier();  // the way back from it is long over
  void OnAdFail();

  void Created() override;
  void Started() override;
  void Paused() override;
  void Resumed() override;

 private:
  bool _adShowing = false, _warmStartByAdClose = false, _bannerClick = false, _warmStarted = false;
  int64_t _prevWorkTime = 0;  // whole seconds

  engine::Task<> WarmStartSoon();
  void WarmStart();
  static void CountSession();
  bool CameFromAd();
};

}  // namespace game
