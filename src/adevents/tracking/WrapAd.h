#pragma once
#include <cstdint>
#include <optional>
#include <set>
#include <string>

#include "adevents/AdInfo.h"

namespace adevents {

// One ad from its load until it is closed: when the player saw it, clicked it, came back and was rewarded.
// Times are milliseconds since 1970, 0 for what hasn't happened; whoever gives none means now.
class WrapAd {
 public:
  // Without an id of its own the ad is known by its request's.
  WrapAd(AdInfo ad, AdFormat format, int64_t loadedTime, std::optional<std::string> adInfoId = {});
  static std::string GenerateRequestId();

  void SetDisplayed(int64_t time);
  void SetClicked(int64_t time);
  void SetRewarded(int64_t time);
  void SetAdReturnTime(int64_t time);
  // How long the player was away: from the last click before his latest return. Each click and each return
  // counts once. -1 when there is no such pair.
  int64_t TakeAdReturnDuration();

  AdInfo adInfo;         // as it was described last
  std::string adChance;  // for whoever shows the ad: why
  const AdFormat adFormat;
  const std::string requestId, adInfoId;
  const int64_t loadedTime;

  int64_t DisplayedTime() const { return _displayedTime; }
  int64_t FirstClickTime() const { return _firstClickTime; }
  int64_t ClickedTime() const { return _clickedTime; }
  int64_t RewardedTime() const { return _rewardedTime; }
  int64_t AdReturnTime() const { return _adReturnTime; }

 private:
  int64_t _displayedTime = 0, _firstClickTime = 0, _clickedTime = 0, _rewardedTime = 0, _adReturnTime = 0;
  std::multiset<int64_t> _clicks, _returns;  // not paired yet
};

}  // namespace adevents
