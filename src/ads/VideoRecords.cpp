#include "ads/VideoRecords.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Json.h"
#include "state/LogHelper.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Clock;
using engine::Json;

namespace {

void Tell(const AdInfo& ad, std::string_view entrance, std::string_view name, int type, int64_t duration) {
  Json meta = Json::Object({{"vendor", ad.network},
                            {"id", ad.networkPlacement},
                            {"ad_format", "rewardedvideo"},
                            {"duration", duration}});
  Json record = Json::Object({{"placement_name", ad.adUnit},
                              {"event_meta", meta},
                              {"event_time", Clock::UtcMillis()},
                              {"event_type", type},
                              {"event_name", name}});
  std::string text = record.Text();
  LogHelper::LogFormat("OVAppLovinDataManager {} {}", name, text);
  Reports::Get().AdRecord(text, entrance);
}

}  // namespace

void VideoRecords::Shown(const AdInfo& ad, std::string_view entrance) {
  Times& times = _times[ad.adUnit];
  int64_t now = Clock::UtcMillis();
  times.shown = now;
  Tell(ad, entrance, "ad_impression", 2, now - times.clicked.value_or(now));
}

void VideoRecords::Clicked(const AdInfo& ad, std::string_view entrance) {
  Times& times = _times[ad.adUnit];
  int64_t now = Clock::UtcMillis();
  times.clicked = now;
  Tell(ad, entrance, "ad_click", 3, std::max<int64_t>(-1, now - times.shown.value_or(now)));
}

}  // namespace game
