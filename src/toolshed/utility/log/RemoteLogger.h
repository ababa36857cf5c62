#pragma once
#include <string_view>

#include "base/Log.h"

namespace OVF {

// Where the log would go if anybody far away wanted to read it. Nobody does: nothing leaves the phone.
class RemoteLoggerConfig {
 public:
  static void InitRemoteLoggerConfig() {}
  static bool IsSendRemote(std::string_view /*tag*/) { return true; }
};

class RemoteLoggerApi {
 public:
  static void SendEvent(std::string_view /*message*/) {}
};

class RemoteLoggerTarget {
 public:
  std::string_view Host = "localhost";
  void Write(std::string_view /*line*/) {}
  static void SendEventToRemote(std::string_view /*host*/, std::string_view message) {
    engine::Log::Info("Backend message--{}", message);
  }
};

}  // namespace OVF
