#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "adevents/Settings.h"
#include "adevents/tracking/WrapAd.h"

namespace adevents {

// All ads that are loaded or shown, and the one that was clicked last: when the player comes back, he comes
// back from there. The library's thread only.
class AdTracker {
 public:
  using Ad = std::shared_ptr<WrapAd>;
  enum class Order { NewestFirst, OldestFirst };

  explicit AdTracker(const Settings& settings) : _settings(settings) {}
  Ad AddAd(const AdInfo& ad, AdFormat format, int64_t loadedTime);
  // None when nobody has reported its load.
  Ad FindAd(const AdInfo& ad, AdFormat format, Order order = Order::NewestFirst) const;
  void SetAdDisplayed(const AdInfo& ad, AdFormat format, int64_t time);
  void SetAdClicked(const AdInfo& ad, AdFormat format, int64_t time);
  void SetAdRewarded(const AdInfo& ad, AdFormat format, int64_t time);
  void RemoveAd(const AdInfo& ad, AdFormat format);
  const Ad& FindClickedAd() const { return _lastClickAd; }

  static constexpr size_t mostBanners = 16;

 private:
  void ForgetOldBanners();
  const Settings& _settings;
  std::map<AdFormat, std::vector<Ad>> _ads;  // in the order in which they were loaded
  Ad _lastClickAd;
};

}  // namespace adevents
