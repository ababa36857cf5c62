#pragma once
#include <algorithm>
#include <cstddef>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "base/Json.h"
#include "network/http/CompressFactory.h"

namespace OVNetwork {

class IHttpPostEncrypt;

// How patient and how stubborn requests are.
struct HttpConfiguration {
  double ConnectionTimeout = 20;  // seconds
  double Timeout = 60;            // for all attempts together
  int MaxRetries = 1;             // how many attempts one call has
  size_t StreamFragmentSize = 102'400;
  CompressType Compress = CompressType::None;  // of signed posts

  int Attempts() const { return std::max(1, MaxRetries); }
};

// Each topic may have its own; all others share one.
class HttpConfigurations {
 public:
  static void Add(std::string_view topic, HttpConfiguration configuration);
  static void SetDefaultConfig(HttpConfiguration configuration);
  static HttpConfiguration TryGet(std::string_view topic);
};

// What holds for the whole library. A fresh game finds it as it is here.
struct NetworkGlobalConfig {
  std::shared_ptr<IHttpPostEncrypt> PostEncrypt;             // without it posts carry no data
  std::function<engine::Json(engine::Json)> PostCommonData;  // adds what all posts say
  std::function<bool()> IsReachable;                         // is there a network at all?
  bool StreamingTimeoutEnabled = false;                      // the time-out holds for large files too
  // A transfer that has shown nothing for so long lets others go first, and ends.
  int JobTimeOut = 60;
  // By this the socket's server knows the game as its own.
  uint16_t VerificationMask = 0;

  static NetworkGlobalConfig& Get();
};

}  // namespace OVNetwork
