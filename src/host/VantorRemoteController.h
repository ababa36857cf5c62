#pragma once
#include <string_view>

#include "app/Singleton.h"
#include "base/DateTime.h"

namespace game {

// Reacts when the phone has fetched the remote configuration: the few records that must follow while the game
// runs are read again. All others keep until the next start.
class VantorRemoteController : public Singleton<VantorRemoteController> {
 public:
  VantorRemoteController();

  void SetAppStartTime(engine::DateTime time) { _appStartTime = time; }
  // Whether the configuration has ever arrived on this phone.
  bool HaveFetchRemoteConfig() const { return _haveFetchRemoteConfig; }

  void BroadcastRemoteConfigFetch(bool isFirstFetch);
  static void UpdateVantorConfig(std::string_view topicId);  // one topic has changed

 private:
  bool _haveFetchRemoteConfig;
  engine::DateTime _appStartTime = engine::DateTime::Now();
};

}  // namespace game
