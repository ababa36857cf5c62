#include "analytics/Records.h"

#include <fmt/format.h>

#include "app/Tools.h"

namespace game {

using engine::Json;

namespace {

constexpr const char* platform = "android";

// Members that the phone's own facts have under the same name.
void Copy(const PhoneFacts& phone, std::initializer_list<std::string_view> names, Json& into) {
  for (std::string_view name : names) into.Set(name, phone.About(name));
}

// What ad records and the phone's own record have in common.
void SetOrigin(const PhoneFacts& phone, Json& into) {
  Copy(phone, {"gdpr_status", "uuid", "time_zone", "app_bundle", "country", "install_time"}, into);
  into.Set("ip", phone.ip);
  into.Set("gaid", phone.adId);
  into.Set("customer_user_id", phone.adId);
  into.Set("network_type", phone.network);
  into.Set("app_version_name", phone.About("version"));
  into.Set("app_version_code", phone.About("code"));
  into.Set("platform", platform);
  into.Set("apiy", 1);
}

Json ReadAd(std::string_view text) {
  Json ad = Json::Parse(text);
  if (!ad.IsObject()) throw engine::JsonError("the record of an ad: expected an object");
  return ad;
}

void SetInMeta(Json& ad, std::string_view name, Json value) {
  if (!ad["event_meta"].IsObject()) return;
  Json meta = ad["event_meta"];
  meta.Set(name, std::move(value));
  ad.Set("event_meta", std::move(meta));
}

Json Completed(const PhoneFacts& phone, Json ad, std::string_view adChance) {
  SetInMeta(ad, "ad_chance_name", adChance);
  SetOrigin(phone, ad);
  return ad;
}

}  // namespace

EventRecord EventRecord::Now(const PhoneFacts& phone, int number, std::string_view name, const Json& values) {
  return {.phone = phone,
          .player = PlayerFigures::Now(),
          .time = engine::DateTime::Now(),
          .secondsAhead = Tools::GetTimeGap(),
          .screen = Tools::GetPhoneType(),
          .number = number,
          .name = std::string(name),
          .values = values};
}

Json EventRecord::Write() const {
  Json device = Json::Object({{"wifi", phone.isOnWifi},
                              {"time-zone", fmt::format("{:+}", secondsAhead / 3600)},
                              {"time_gap", secondsAhead},
                              {"time_local", time.ToString("yyyy-MM-ddTHH:mm:ss")},
                              {"timestamp", time.Stamp()},
                              {"gdpr_status", phone.consent},
                              {"type", screen},
                              {"brand", phone.brand},
                              {"model", phone.model}});
  Copy(phone, {"language", "country", "os_version"}, device);

  Json app = Json::Object({{"network", phone.network}, {"type", platform}});
  Copy(phone, {"name", "version", "first_version", "time", "first_code", "code"}, app);

  Json user = engine::ToJson(player);
  Copy(phone, {"config_version", "segment", "user_id"}, user);
  for (const char* name :
       {"media_source", "campaign_id", "campaign", "agency", "adgroup", "af_channel", "af_ad"})
    user.Set(name, phone.Source(name));
  std::string adSet = phone.Source("af_adset");
  user.Set("adset", adSet.empty() ? phone.Source("adset") : adSet);
  user.Set("adsetId", phone.Source("adset_id"));
  user.Set("site_id", phone.Source("af_siteid"));
  user.Set("install_type", phone.Source("af_status"));
  user.Set("ad_id", phone.adId);
  user.Set("appsflyer_id", phone.appsFlyerId);
  user.Set("app_instance_id", phone.appInstanceId);

  Json record = Json::Object({{"h5Action", name}, {"event_id", number}});
  if (!values.IsNull()) record.Set("h5Para", values);
  record.Set("device", std::move(device));
  record.Set("app", std::move(app));
  record.Set("user", std::move(user));
  return record;
}

Json WriteAdRecord(const PhoneFacts& phone, std::string_view ad, std::string_view adChance) {
  return Completed(phone, ReadAd(ad), adChance);
}

Json WriteBannerReturn(const PhoneFacts& phone, std::string_view text, std::string_view adChance) {
  Json ad = ReadAd(text);
  int64_t away = 0;
  if (ad.Find("event_time")) {
    away = phone.millis - Tools::CastValueLong(ad["event_time"]);
    ad.Set("event_time", phone.millis);
  }
  ad.Set("event_name", "ad_return");
  ad.Set("event_type", 4);
  SetInMeta(ad, "duration", away);
  return Completed(phone, std::move(ad), adChance);
}

Json WriteBaseRecord(const PhoneFacts& phone) {
  Json record = Json::Object({{"event_time", phone.millis}});
  SetOrigin(phone, record);
  Copy(phone,
       {"fingerprint", "os_version", "country_source", "device_band", "device_model", "language", "sdk_int"},
       record);
  return record;
}

}  // namespace game
