#pragma once
#include "utility/log/Logger.h"

namespace OVNetwork {

// What the network says.
inline const game::Utility::Logger& NetLog() {
  static const game::Utility::Logger log("OVNetworkManager");
  return log;
}

}  // namespace OVNetwork
