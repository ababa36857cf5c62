#pragma once
#include <atomic>
#include <string>

#include "adevents/Settings.h"

namespace adevents {

// Under which names other services know the player. Whoever asks for an id that isn't there yet has the phone
// asked for it, on the main thread; later events carry it.
class AttributionUtils {
 public:
  struct Ids {
    std::string customerId, customerIdType, appsflyerId;
  };
  explicit AttributionUtils(const Settings& settings) : _settings(settings) {}

  Ids GetIds();
  void LoadCustomerId();
  void LoadAppsflyerId();

  // Learned from the networks that were asked for an ad. The library's thread only.
  std::string unityGameId;

 private:
  const Settings& _settings;
  Shared<Ids> _ids;
  std::atomic<bool> _isLoadingCustomerId = false, _isLoadingAppsflyerId = false;
};

}  // namespace adevents
