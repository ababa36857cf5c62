/*
 * Keeps the loaded ads in lists by format and finds again the one that a later report is about.
 * AddAd has to come first: a display, click or reward that FindAd can't match changes no ad. Ads
 * stay until RemoveAd or, for banners, until newer ones push them out; `_lastClickAd` shares
 * ownership with the lists.
 */
#include "adevents/tracking/AdTracker.h"

#include <algorithm>
#include <ranges>

namespace adevents {

AdTracker::Ad AdTracker::AddAd(const AdInfo& ad, AdFormat format, int64_t loadedTime) {
  Settings::AdText id = _settings.adId.Get();
  auto added = std::make_shared<WrapAd>(ad, format, loadedTime, id ? std::optional(id(ad)) : std::nullopt);
  _ads[format].push_back(added);
  if (format == AdFormat::Banner) ForgetOldBanners();
  return added;
}

// Nobody closes a banner: the next one simply takes its place, all day long.
void AdTracker::ForgetOldBanners() {
  std::vector<Ad>& banners = _ads[AdFormat::Banner];
  if (banners.size() <= mostBanners) return;
  // Looks at those before the newest 16 and spares the clicked one, so 17 can remain.
  auto old = std::remove_if(banners.begin(), banners.end() - mostBanners,
                            [this](const Ad& banner) { return banner != _lastClickAd; });
  banners.erase(old, banners.end() - mostBanners);
}

AdTracker::Ad AdTracker::FindAd(const AdInfo& ad, AdFormat format, Order order) const {
  auto ads = _ads.find(format);
  if (ads == _ads.end()) return nullptr;
  Settings::AdText id = _settings.adId.Get();
  std::string wanted = id ? id(ad) : "";
  auto isIt = [&](const Ad& other) {
    if (id) return other->adInfoId == wanted;
    const AdInfo& known = other->adInfo;
    return known.adUnit == ad.adUnit && known.networkPlacement == ad.networkPlacement &&
           known.network == ad.network && known.revenue == ad.revenue;
  };
  auto first = [&](auto&& all) {
    auto found = std::ranges::find_if(all, isIt);
    return found == all.end() ? nullptr : *found;
  };
  Ad found = order == Order::NewestFirst ? first(ads->second | std::views::reverse) : first(ads->second);
  return found || !_lastClickAd || !isIt(_lastClickAd) ? found : _lastClickAd;
}

void AdTracker::SetAdDisplayed(const AdInfo& ad, AdFormat format, int64_t time) {
  Ad shown = FindAd(ad, format);
  if (!shown) return;
  shown->SetDisplayed(time);
  // Comes after the search, which compares with the old facts. Without an id reader, later reports
  // have to match these new ones, price included.
  shown->adInfo = ad;
}

void AdTracker::SetAdClicked(const AdInfo& ad, AdFormat format, int64_t time) {
  // A click on an unknown ad clears the last one, so FindClickedAd gives none rather than an
  // earlier ad.
  _lastClickAd = FindAd(ad, format);
  if (_lastClickAd) _lastClickAd->SetClicked(time);
}

void AdTracker::SetAdRewarded(const AdInfo& ad, AdFormat format, int64_t time) {
  if (Ad rewarded = FindAd(ad, format)) rewarded->SetRewarded(time);
}

void AdTracker::RemoveAd(const AdInfo& ad, AdFormat format) {
  // Of several ads that look alike the one loaded first goes, while the other reports go to the
  // newest.
  Ad removed = FindAd(ad, format, Order::OldestFirst);
  if (!removed) return;
  std::erase(_ads[format], removed);
  if (_lastClickAd == removed) _lastClickAd = nullptr;
}

}  // namespace adevents
