#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>

#include "adevents/facts/AttributionUtils.h"
#include "adevents/facts/DeviceUtils.h"
#include "adevents/records/GEvent.h"
#include "adevents/tracking/AdTracker.h"

namespace adevents {

// Writes down one step as the collection server wants it. A fact that isn't known stays empty. A time of 0
// means now. The library's thread only.
class EventFactory {
 public:
  EventFactory(const Settings& settings, const DeviceUtils& device, AttributionUtils& attribution,
               const AdTracker& tracker)
      : _settings(settings), _device(device), _attribution(attribution), _tracker(tracker) {}

  GEvent BuildRequestEvent(const WrapAd& loaded, int64_t time);
  GEvent BuildRequestFailedEvent(const std::string& adUnit, AdFormat format, const LoadFailure& failure,
                                 int64_t time);
  // Shown, clicked, returned from or rewarded.
  GEvent BuildAdEvent(EventName name, const AdInfo& ad, AdFormat format, int64_t time);
  GEvent BuildAdChance(AdChance chance, const std::string& placement, const std::string& placementId,
                       AdFormat format, int64_t time);
  GEvent BuildSlotEvent(int32_t slotId, float value, int64_t time);
  std::optional<GEvent> BuildDeviceInfoEvent(bool force = false);  // once is enough
  GEvent BuildSessionDurationEvent(double seconds, int64_t time);

  // For which moment in the game the ads of this placement are shown, from now on.
  void RecordChance(AdChance chance, const std::string& placement) { _chances[placement] = chance; }

 private:
  GEvent Begin(EventName name, int64_t time);
  GVendor DescribeNetwork(const NetworkResponse& network, AdFormat format, const std::string& adUnit);
  void AddNetworkExtra(Extras& extra, const std::string& vendor, const std::string& adUnit) const;
  void AddExtras(Extras& extra, const AdInfo& ad) const;
  void AddTimes(GEventMeta& meta, EventName name, WrapAd& tracked, int64_t time) const;

  const Settings& _settings;
  const DeviceUtils& _device;
  AttributionUtils& _attribution;
  const AdTracker& _tracker;
  std::map<std::string, AdChance> _chances;  // by placement
  bool _hasReportDeviceInfo = false;
};

}  // namespace adevents
