#pragma once
#include <string>
#include <string_view>

namespace OVNetwork {

// Names for requests, so that an answer finds who asked: "c_USER_TIME_NUMBER".
class NetGUID {
 public:
  static void SetUserId(std::string_view id);
  static std::string Generate();
};

}  // namespace OVNetwork
