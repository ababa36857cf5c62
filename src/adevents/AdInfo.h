#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "adevents/records/Names.h"

namespace adevents {

// What an ad network answered when it was asked for an ad.
struct NetworkResponse {
  enum class State { NotAsked, Loaded, Failed };
  std::string network, adapterVersion;
  std::map<std::string, std::string> credentials;
  State state = State::NotAsked;
  int errorCode = 0;
  std::string errorMessage;
  int64_t latencyMillis = 0;
};

// An ad as the ad service describes it, with all networks that it asked before.
struct AdInfo {
  std::string adUnit, formatLabel, network, networkPlacement;
  std::string placement;  // the game's own name for the place where it is shown
  std::string creative;
  double revenue = 0;
  std::string revenuePrecision;
  std::string requestId;
  std::vector<NetworkResponse> waterfall;
};

struct LoadFailure {
  int code = 0;
  std::string message;
  std::vector<NetworkResponse> waterfall;
};

// The ad service's own announcements, for a game that doesn't report the steps of its ads itself.
class AdService {
 public:
  using Told = std::function<void(const std::string& adUnit, const AdInfo& ad)>;
  struct Handlers {
    Told loaded, displayed, clicked, hidden, collapsed, revenuePaid, rewarded;  // empty: of no interest
    std::function<void(const std::string& adUnit, const LoadFailure& failure)> loadFailed;
  };
  virtual ~AdService() = default;
  virtual void Listen(AdFormat /*format*/, Handlers /*handlers*/) {}  // for as long as the game runs
};

}  // namespace adevents
