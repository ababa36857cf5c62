#include "adevents/EventFactory.h"

#include <fmt/format.h>

#include <algorithm>

namespace adevents {

namespace {

constexpr int32_t layoutVersion = 3;
constexpr double perThousand = 1000;  // a price is that of a thousand ads
constexpr std::string_view userLevel = "0";

// Some networks tell -1 when they don't know what an ad is worth. It mustn't count as a loss.
GEventMeta Describe(const AdInfo& ad, AdFormat format) {
  return {.adFormat = std::string(NameOf(format)),
          .ecpm = std::max(0.0, ad.revenue) * perThousand,
          .placementName = ad.placement,
          .placementTagid = ad.adUnit};
}

}  // namespace

GEvent EventFactory::Begin(EventName name, int64_t time) {
  DeviceFacts device = _device.Facts();
  AttributionUtils::Ids ids = _attribution.GetIds();
  Phone::InstallOrigin origin = _settings.phone.Get()->Origin();
  return {.gdprStatus = "0",
          .eventName = std::string(NameOf(name)),
          .eventType = TypeOf(name),
          .eventTime = static_cast<uint64_t>(TimeOrNow(time)),
          .timeZone = DeviceUtils::Timezone(),
          .customerUserId = ids.customerId,
          .customerUserIdType = ids.customerIdType,
          .gaid = device.gaid,
          .appsflyerId = ids.appsflyerId,
          .appInstanceId = _settings.configuration.Get().appInstanceId,
          .appBundle = device.appBundle,
          .appVersionName = device.appVersionName,
          .appVersionCode = device.appVersionCode,
          .deviceType = device.deviceType,
          .deviceBrand = device.deviceBrand,
          .deviceModel = device.deviceModel,
          .language = device.language,
          .osVersion = device.osVersion,
          .country = device.country,
          .countrySource = device.countrySource,
          .platform = std::string(DeviceUtils::platform),
          .sdkVersion = std::string(DeviceUtils::sdkVersion),
          .channel = origin.channel,
          .media = origin.media,
          .campaign = origin.campaign,
          .adset = origin.adset,
          .creative = origin.creative,
          .activatingTime = origin.installTime,
          .account = origin.account,
          .apiv = layoutVersion};
}

GEvent EventFactory::BuildRequestEvent(const WrapAd& loaded, int64_t time) {
  const AdInfo& ad = loaded.adInfo;
  GEvent event = Begin(EventName::RequestSummary, time);
  event.requestId = loaded.requestId;
  GEventMeta& meta = event.eventMeta.emplace(Describe(ad, loaded.adFormat));
  for (const NetworkResponse& network : ad.waterfall) {
    GVendor& vendor = meta.requestList.emplace_back(DescribeNetwork(network, loaded.adFormat, ad.adUnit));
    if (vendor.vendor == "amazon") vendor.id = _settings.configuration.Get().AmazonSlotId(ad.adUnit);
    if (network.state == NetworkResponse::State::Loaded) vendor.ecpm = meta.ecpm;
  }
  AddExtras(meta.extra, ad);
  return event;
}

GEvent EventFactory::BuildRequestFailedEvent(const std::string& adUnit, AdFormat format,
                                             const LoadFailure& failure, int64_t time) {
  GEvent event = Begin(EventName::RequestSummary, time);
  event.requestId = WrapAd::GenerateRequestId();
  GEventMeta& meta = event.Meta();
  meta.placementTagid = adUnit;
  meta.adFormat = NameOf(format);
  meta.ecpm = -1;
  for (const NetworkResponse& network : failure.waterfall)
    meta.requestList.push_back(DescribeNetwork(network, format, adUnit));
  meta.extra.Set("IsManualMode", _settings.isManual ? "True" : "False");
  meta.extra.Set("UserLevel", std::string(userLevel));
  return event;
}

GVendor EventFactory::DescribeNetwork(const NetworkResponse& network, AdFormat format,
                                      const std::string& adUnit) {
  auto credential = [&](const char* name) {
    auto found = network.credentials.find(name);
    return found == network.credentials.end() ? "" : found->second;
  };
  GVendor vendor{.vendor = NetworkName(network.network),
                 .adFormat = std::string(NameOf(format)),
                 .duration = network.latencyMillis,
                 .adapterVersion = network.adapterVersion};
  vendor.id = vendor.vendor == "applovin" ? adUnit : credential("placement_id");
  switch (network.state) {
    case NetworkResponse::State::NotAsked:
      vendor.loadResult = "unload";
      break;
    case NetworkResponse::State::Loaded:
      vendor.loadResult = "match";
      break;
    case NetworkResponse::State::Failed:
      vendor.vendorResultCode = ErrorName(network.errorCode);
      vendor.vendorResultMsg = network.errorMessage;
      vendor.loadResult = vendor.vendorResultCode + "#" + vendor.vendorResultMsg;
      break;
  }
  if (vendor.vendor == "unity" && network.credentials.contains("game_id"))
    _attribution.unityGameId = credential("game_id");
  AddNetworkExtra(vendor.extra, vendor.vendor, adUnit);
  return vendor;
}

// Some networks know the game under a name of their own.
void EventFactory::AddNetworkExtra(Extras& extra, const std::string& vendor,
                                   const std::string& adUnit) const {
  Configuration configuration = _settings.configuration.Get();
  if (vendor == "mintegral") extra.Set("mintegral_app_id", configuration.mintegralAppId);
  if (vendor == "pubnative") extra.Set("verve_app_name", configuration.verveAppName);
  if (vendor == "unity") extra.Set("unity_game_id", _attribution.unityGameId);
  if (vendor == "amazon") extra.Set("amazon_slot_uuid", configuration.AmazonSlotId(adUnit));
}

void EventFactory::AddExtras(Extras& extra, const AdInfo& ad) const {
  extra.Set("IsManualMode", _settings.isManual ? "True" : "False");
  if (std::string id = Settings::TextOf(_settings.callBackId, ad); !id.empty())
    extra.Set("MaxCallBackId", id);
  extra.Set("UserLevel", std::string(userLevel));
  if (!_settings.isTest) return;
  extra.Set("adInfo.AdUnitIdentifier", ad.adUnit);
  extra.Set("adInfo.AdFormat", ad.formatLabel);
  extra.Set("adInfo.NetworkName", ad.network);
  extra.Set("adInfo.NetworkPlacement", ad.networkPlacement);
  extra.Set("adInfo.Placement", ad.placement);
  extra.Set("adInfo.CreativeIdentifier", ad.creative);
  extra.Set("adInfo.Revenue", fmt::format("{}", ad.revenue));
  extra.Set("adInfo.RevenuePrecision", ad.revenuePrecision);
  extra.Set("adInfo.WaterfallInfo.Count", std::to_string(ad.waterfall.size()));
}

GEvent EventFactory::BuildAdEvent(EventName name, const AdInfo& ad, AdFormat format, int64_t time) {
  AdTracker::Ad tracked = _tracker.FindAd(ad, format);
  GEvent event = Begin(name, time);
  if (tracked) event.requestId = tracked->requestId;
  GEventMeta& meta = event.eventMeta.emplace(Describe(ad, format));
  if (auto chance = _chances.find(ad.placement); chance != _chances.end())
    meta.adChanceName = NameOf(chance->second);
  meta.vendor = NetworkName(ad.network);
  meta.id = meta.vendor == "applovin" ? ad.adUnit
            : meta.vendor == "amazon" ? _settings.configuration.Get().AmazonSlotId(ad.adUnit)
                                      : ad.networkPlacement;
  AddNetworkExtra(meta.extra, meta.vendor, ad.adUnit);
  if (tracked) AddTimes(meta, name, *tracked, time);
  AddExtras(meta.extra, ad);
  return event;
}

void EventFactory::AddTimes(GEventMeta& meta, EventName name, WrapAd& tracked, int64_t time) const {
  meta.startTime = tracked.loadedTime;
  meta.endTime = TimeOrNow(time);
  meta.adFinish = tracked.adFormat == AdFormat::RewardedVideo && tracked.RewardedTime() > 0;
  // Not every network tells that its ad is on the screen.
  auto sinceShown = [&](int64_t then) {
    return tracked.DisplayedTime() > 0 ? then - tracked.DisplayedTime() : -1;
  };
  if (name == EventName::AdImpression && tracked.ClickedTime() != 0) meta.duration = -1;
  if (name == EventName::AdClick) meta.duration = sinceShown(tracked.FirstClickTime());
  if (name == EventName::AdReturn) meta.duration = tracked.TakeAdReturnDuration();
  if (name == EventName::AdReward) meta.duration = sinceShown(tracked.RewardedTime());
}

GEvent EventFactory::BuildAdChance(AdChance chance, const std::string& placement,
                                   const std::string& placementId, AdFormat format, int64_t time) {
  GEvent event = Begin(EventName::AdChance, time);
  event.eventMeta = GEventMeta{.adChanceName = std::string(NameOf(chance)),
                               .adFormat = std::string(NameOf(format)),
                               .placementName = placement,
                               .placementTagid = placementId};
  return event;
}

GEvent EventFactory::BuildSlotEvent(int32_t slotId, float value, int64_t time) {
  GEvent event = Begin(EventName::SlotEvent, time);
  event.eventMeta = GEventMeta{.slotId = slotId, .value = value};
  return event;
}

std::optional<GEvent> EventFactory::BuildDeviceInfoEvent(bool force) {
  if (_hasReportDeviceInfo && !force) return {};
  _hasReportDeviceInfo = true;
  GEvent event = Begin(EventName::DeviceEvent, 0);
  event.eventMeta.emplace();
  return event;
}

GEvent EventFactory::BuildSessionDurationEvent(double seconds, int64_t time) {
  GEvent event = Begin(EventName::SessionDurationEvent, time);
  event.eventMeta = GEventMeta{.value = seconds};
  return event;
}

}  // namespace adevents
