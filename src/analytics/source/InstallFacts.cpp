#include "analytics/source/InstallFacts.h"

#include "base/DateTime.h"

namespace game {

using engine::DateTime;
using engine::Json;

void InstallFacts::Take(const Json& record) {
  std::lock_guard guard(_lock);
  for (const auto& [name, value] : record.All())
    if (!value.IsNull()) _all.Set(name, value);

  auto text = [this](std::string_view name) { return _all[name].Plain(); };
  int64_t installTime = _origin.installTime;
  if (auto time = DateTime::Parse(text("install_time"), "yyyy-MM-dd HH:mm:ss.fff"))
    installTime = time->ToUtc().UnixMillis();
  _origin = {.media = _all.Find("media_source") ? text("media_source") : "organic",
             .channel = text("af_channel"),
             .agency = text("agency"),
             .site = text("af_siteid"),
             .account = text("network_account_id"),
             .campaign = text("campaign"),
             .campaignId = text(_all.Find("campaign_id") ? "campaign_id" : "af_c_id"),
             .adset = text("af_adset"),
             .adsetId = text("adset_id"),
             .adId = text("af_ad_id"),
             .installTime = installTime};
}

InstallOrigin InstallFacts::Get() const {
  std::lock_guard guard(_lock);
  return _origin;
}

}  // namespace game
