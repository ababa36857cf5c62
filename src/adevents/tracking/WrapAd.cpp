#include "adevents/tracking/WrapAd.h"

#include <fmt/format.h>

#include <iterator>
#include <random>
#include <utility>

#include "adevents/Settings.h"

namespace adevents {

WrapAd::WrapAd(AdInfo ad, AdFormat format, int64_t loadedTime, std::optional<std::string> adInfoId)
    : adInfo(std::move(ad)),
      adFormat(format),
      requestId(GenerateRequestId()),
      adInfoId(std::move(adInfoId).value_or(requestId)),
      loadedTime(TimeOrNow(loadedTime)) {}

std::string WrapAd::GenerateRequestId() {
  std::random_device luck;  // not the game's own, which decides the next row
  return fmt::format("{:08x}{:08x}{:08x}{:08x}", luck(), luck(), luck(), luck());
}

void WrapAd::SetDisplayed(int64_t time) { _displayedTime = TimeOrNow(time); }
void WrapAd::SetRewarded(int64_t time) { _rewardedTime = TimeOrNow(time); }

void WrapAd::SetClicked(int64_t time) {
  _clickedTime = TimeOrNow(time);
  if (_firstClickTime == 0) _firstClickTime = _clickedTime;
  _clicks.insert(_clickedTime);
}

void WrapAd::SetAdReturnTime(int64_t time) {
  _adReturnTime = TimeOrNow(time);
  _returns.insert(_adReturnTime);
}

int64_t WrapAd::TakeAdReturnDuration() {
  if (_returns.empty()) return -1;
  auto back = std::prev(_returns.end());
  auto click = _clicks.lower_bound(*back);  // the first that is no longer before it
  if (click == _clicks.begin()) return -1;
  --click;
  int64_t duration = *back - *click;
  _clicks.erase(click);
  _returns.erase(back);
  return duration;
}

}  // namespace adevents
