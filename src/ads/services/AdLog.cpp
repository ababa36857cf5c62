/*
 * Turns news of an ad into one log line that begins with the format's words for the event,
 * followed by the error of a failure or else network and revenue.
 */
#include "ads/services/AdLog.h"

namespace game {

void AdLog::Hear(const AdNews& heard) const {
  if (!LogHelper::WouldLog()) return;
  const auto& [event, ad, failure] = heard;
  std::string_view line = news.at(static_cast<size_t>(event));
  if (event == AdEvent::LoadFailed || event == AdEvent::DisplayFailed)
    return Say("{}{} errorMsg:{} errorCode:{}", line, ad.adUnit, failure.message,
               adevents::ErrorName(failure.code));
  Say("{}{} network:{} Revenue:{} time:{}", line, ad.adUnit, ad.network, ad.revenue, ad.time);
}

}  // namespace game
