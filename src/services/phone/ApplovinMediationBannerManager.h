#pragma once
#include <string_view>

#include "app/SingletonComponent.h"

namespace game {

// Decides when the banner below the board may be seen: never in the guide or in a mini game, and else some
// seconds after a screen asks for it, unless another one takes it away before.
class ApplovinMediationBannerManager : public SingletonComponent<ApplovinMediationBannerManager> {
 public:
  void ShowBanner();
  void HideBanner(std::string_view entrance);  // the screen that takes it away

 private:
  int _pendingShow = 0;
};

}  // namespace game
