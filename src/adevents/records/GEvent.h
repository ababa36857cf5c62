#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Fields.h"

namespace adevents {

// One step in the life of an ad, as the collection server reads it: protocol-buffer messages. A member's
// place in the list of Fields is its number on the wire, so new members come last and none ever goes. What a
// newer version has added is kept in `unknown`, as it came.

// Texts by name, in the order in which they were added.
class Extras {
 public:
  using Entry = std::pair<std::string, std::string>;
  void Set(std::string_view name, std::string value);  // an old entry keeps its place
  std::string Get(std::string_view name) const;        // "" when it isn't there
  const std::vector<Entry>& All() const { return _entries; }

 private:
  std::vector<Entry> _entries;
};

// An ad network that was asked for an ad.
struct GVendor {
  std::string vendor, adFormat, id;
  double ecpm = 0;
  int64_t duration = 0;  // of its answer, in milliseconds
  std::string loadResult, vendorResultCode, vendorResultMsg, adapterVersion;
  Extras extra;
  std::string unknown;
  Fields(vendor, adFormat, id, ecpm, duration, loadResult, vendorResultCode, vendorResultMsg, adapterVersion,
         extra)
};

struct GEventMeta {
  std::string adChanceName, adFormat, vendor, id;
  int64_t startTime = 0, endTime = 0, duration = 0;
  int32_t adFinish = 0;  // 1: the player has earned his reward
  double ecpm = 0;
  std::string placementName, placementTagid;
  std::vector<GVendor> requestList;
  int32_t slotId = 0;
  double value = 0, riskScore = 0;
  Extras extra;
  std::string unknown;
  Fields(adChanceName, adFormat, vendor, id, startTime, endTime, duration, adFinish, ecpm, placementName,
         placementTagid, requestList, slotId, value, riskScore, extra)
};

struct GEvent {
  std::string gdprStatus, eventName;
  std::optional<uint32_t> eventType;  // 0 is a type too
  uint64_t eventTime = 0;             // this and all other times: milliseconds since 1970, universal time
  int32_t timeZone = 0;               // seconds east of universal time, without summer time
  std::string uuid, customerUserId, customerUserIdType, idfa, idfv, gaid, appsflyerId, appInstanceId, appId;
  std::string appBundle, appVersionName;
  int32_t appVersionCode = 0;
  std::string deviceType, deviceBrand, deviceModel, language, networkType, ram, screen, osVersion;
  std::string country, countrySource, platform, sdkVersion, store;
  std::string channel, media, campaign, adset, creative;
  int64_t activatingTime = 0;
  std::string account;
  int32_t apiv = 0;
  std::string requestId;  // the same for all that happens to one ad
  std::optional<GEventMeta> eventMeta;
  std::string unknown;
  Fields(gdprStatus, eventName, eventType, eventTime, timeZone, uuid, customerUserId, customerUserIdType,
         idfa, idfv, gaid, appsflyerId, appInstanceId, appId, appBundle, appVersionName, appVersionCode,
         deviceType, deviceBrand, deviceModel, language, networkType, ram, screen, osVersion, country,
         countrySource, platform, sdkVersion, store, channel, media, campaign, adset, creative,
         activatingTime, account, apiv, requestId, eventMeta)

  GEventMeta& Meta() { return eventMeta ? *eventMeta : eventMeta.emplace(); }
};

std::string Serialize(const GEvent& event);
GEvent Deserialize(std::string_view bytes);  // throws std::runtime_error when they are no such message

}  // namespace adevents
